/*
 * Checks the calendar arithmetic of due dates and the states a rental passes through until its
 * return. Dates are built after the time zone is stubbed, since local midnights depend on it.
 */
import { afterEach, expect, test, vi } from "vitest";
import { RentalModel } from "./RentalModel";

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

test("a rental is due by calendar date, also when the clocks change", () => {
  vi.stubEnv("TZ", "Europe/Berlin");
  const dueOf = (month: number, day: number, days: number) =>
    new RentalModel({ rentalAt: new Date(2026, month - 1, day, 23).getTime(), days }).dueDate();
  expect(dueOf(3, 1, 31)).toEqual(new Date(2026, 3, 1));
  // The clocks go back on 25 October, so 7 times 24 hours from midnight would end at 23:00 on 30
  // October.
  expect(dueOf(10, 24, 7)).toEqual(new Date(2026, 9, 31));
  expect(dueOf(1, 30, 3)).toEqual(new Date(2026, 1, 2));
});

test("a rental is overdue from the day after its due day until it is returned", () => {
  vi.stubEnv("TZ", "Europe/Berlin");
  const rental = new RentalModel({ rentalAt: new Date(2026, 2, 20).getTime(), days: 8 });
  vi.useFakeTimers({ now: new Date(2026, 2, 28, 23, 59) });
  expect([rental.isPendingReturn(), rental.isOverdue()]).toEqual([true, false]);
  vi.setSystemTime(new Date(2026, 2, 29, 0, 1));
  expect([rental.isPendingReturn(), rental.isOverdue(), rental.isOverdueFlagged()]).toEqual([
    false,
    true,
    false,
  ]);
  // Set by hand here; lookAtOverdue and markReturned set it otherwise.
  rental.hasChangedReturnedAt = true;
  expect(rental.isOverdueFlagged()).toBe(true);
  rental.returnedAt = Date.now();
  expect([rental.isToReturn(), rental.isOverdue(), rental.isOverdueFlagged()]).toEqual([false, false, false]);

  // Without a rental time, counting starts at the faked today: 29 March plus 2 days.
  expect(new RentalModel({ days: 2 }).dueDate()).toEqual(new Date(2026, 2, 31));
});
