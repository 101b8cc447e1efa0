import type { TextKey } from "@/text/textKeys";

const STAGES = [
  { name: "advanced", from: 30, messages: 24 },
  { name: "growth", from: 14, messages: 8 },
  { name: "stable", from: 7, messages: 8 },
  { name: "early", from: 1, messages: 8 },
] as const;

/**
 * A few encouraging words for a streak, other ones with each day. In a weekly streak the days of this week count, too.
 */
export function streakMessageKey(count: number, daysThisWeek = 0): TextKey {
  const { name, from, messages } = STAGES.find((stage) => count >= stage.from) ?? STAGES.at(-1)!;
  const turn = (count + daysThisWeek - from) % messages;
  return `streak.messages.${name}.${(turn < 0 ? turn + messages : turn) + 1}` as TextKey;
}

/** The share of the days that a week needs, from 0 to 1. */
export function weeklyProgressValue(readDays: number, minDays: number): number {
  return minDays < 1 ? 0 : Math.min(Math.max(readDays / minDays, 0), 1);
}
