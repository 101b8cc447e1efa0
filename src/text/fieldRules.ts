import { parseDoubleLenient } from "./typedNumbers";

/** What the fields of forms accept. */

export interface TimeOfDay {
  hours: number;
  minutes: number;
  seconds: number;
}

const secondsOfDay = ({ hours, minutes, seconds }: TimeOfDay) => (hours * 60 + minutes) * 60 + seconds;

/** Whether there are two times, the second not before the first. */
export function isValidTimeRange([start, end]: readonly TimeOfDay[]): boolean {
  return !!start && !!end && secondsOfDay(start) <= secondsOfDay(end);
}

/** Whether there are two numbers, the second not below the first. */
export function isValidNumberRange(texts: readonly string[]): boolean {
  const [first, last] = texts.map(parseDoubleLenient);
  return typeof first === "number" && typeof last === "number" && first <= last;
}

export function isValidNumberUpTo(text: string, maximum: number): boolean {
  const number = parseDoubleLenient(text);
  return number !== null && number >= 0 && number <= maximum;
}
