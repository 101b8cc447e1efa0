import { zeroPad } from "@/text/numbers";

/** The rows of a wheel with the numbers from 0 to the last one. */
export function numbersTo(last: number, digits: number): string[] {
  return Array.from({ length: last + 1 }, (_, number) => zeroPad(number, digits));
}
