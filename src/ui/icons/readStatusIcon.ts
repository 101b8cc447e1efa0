/*
 * Picks the glyph for a reading status from a table; a status that has no entry there gets the
 * clock.
 */
import { faClock, faFlag } from "@fortawesome/free-regular-svg-icons";
import { faBookOpen, faMedal, faPause, type IconDefinition } from "@fortawesome/free-solid-svg-icons";

const ICONS = new Map<string, IconDefinition>([
  ["READING", faBookOpen],
  ["DONE", faMedal],
  ["PAUSE", faPause],
  ["GIVE_UP", faFlag],
]);

export function readStatusIcon(status: string): IconDefinition {
  return ICONS.get(status) ?? faClock;
}
