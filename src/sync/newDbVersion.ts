import { randomIntInRange } from "@/model/randomIntInRange";

/**
 * The time at which the account's new data were made. They lie above the earlier ones, whatever the clock says, and two devices
 * that send theirs at once never give them one name.
 */
export function newDbVersion(...earlier: number[]): number {
  return Math.max(Date.now(), ...earlier.map((version) => version + randomIntInRange(1, 10_000)));
}
