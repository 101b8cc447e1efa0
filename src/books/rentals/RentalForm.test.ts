/*
 * Checks the pure functions behind the rental page: how rental day, due day and number of days
 * move together, and what becomes of a form when it is entered. Time zone and clock are fixed,
 * because being overdue depends on today. The last test follows one loan, due the day before,
 * through automatic return, renewal and the reader's own choice of a return day.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { RentalModel } from "@/model/books/RentalModel";
import type { FieldsOf } from "@/model/mapFields";
import {
  dueDayOf,
  enteredRental,
  rentalFormOf,
  withDueDay,
  withRentalDay,
  withReturnedDay,
} from "./RentalForm";

beforeEach(() => {
  // Berlin's clocks go forward on 29 March 2026, so 28 to 30 March lasts 47 hours. Counting days
  // in blocks of 24 hours would fall short of the 2 expected below.
  vi.stubEnv("TZ", "Europe/Berlin");
  // Noon, so that a return the reader enters can be told from one at midnight.
  vi.useFakeTimers({ now: new Date(2026, 2, 30, 12) });
});
afterEach(() => {
  vi.unstubAllEnvs();
  vi.useRealTimers();
});

/**
 * Takes the month from 1, unlike Date: day(3, 28) is 28 March.
 */
const day = (month: number, date: number) => new Date(2026, month - 1, date);
const rental = (fields: FieldsOf<RentalModel> = {}) =>
  new RentalModel({ createdAt: 5, updatedAt: 6, ...fields });

test("days and due day follow each other, also across the change of the clocks", () => {
  const form = withRentalDay(rentalFormOf(rental()), day(3, 28));
  expect(dueDayOf(form)).toEqual(day(3, 30));
  expect(form.days).toBe("2");
  expect(dueDayOf({ ...form, days: "7" })).toEqual(day(4, 4));
  // Digits of other scripts count too; this is an Arabic-Indic seven.
  expect(dueDayOf({ ...form, days: "٧" })).toEqual(day(4, 4));
  // An empty field counts as 0 days, which puts the due day on the rental day.
  expect(dueDayOf({ ...form, days: "" })).toEqual(day(3, 28));
  expect(withDueDay(form, day(4, 1)).days).toBe("4");
  // 5 April is after the due day of 30 March. The days stop at 0 instead of going negative, and
  // the due day moves along.
  expect(withRentalDay(form, day(4, 5))).toMatchObject({ days: "0", rentalDay: day(4, 5) });
});

test("a loan is read back as it was entered", () => {
  const given = rental({ from: " Ann", rentalAt: day(3, 28).getTime() });
  const form = { ...rentalFormOf(given), from: " Library ", memo: "Third floor ", days: "3" };
  expect(enteredRental(given, form, true)).toEqual(
    rental({ from: "Library", memo: "Third floor", rentalAt: day(3, 28).getTime(), days: 3 }),
  );
});

test("an overdue loan counts as returned on its due day, but only once and only if the reader wants that", () => {
  // 20 March and 9 days make 29 March, yesterday by the fixed clock.
  const overdue = { rentalAt: day(3, 20).getTime(), days: 9 };
  const due = day(3, 29).getTime();
  const cases: [FieldsOf<RentalModel>, boolean, object][] = [
    [overdue, true, { returnedAt: due, hasChangedReturnedAt: true }],
    [overdue, false, { returnedAt: 0, hasChangedReturnedAt: true }],
    [{ ...overdue, hasChangedReturnedAt: true }, true, { returnedAt: 0 }],
    // Longer than before: it will be looked at again.
    [{ ...overdue, days: 10, hasChangedReturnedAt: true }, true, { hasChangedReturnedAt: false }],
  ];
  // The form goes back unedited, so the outcome rests on the stored fields and the setting alone.
  // With 10 days the loan is due today, which isn't overdue yet, and the mark is taken back.
  for (const [fields, autoReturn, expected] of cases) {
    const given = rental(fields);
    expect(enteredRental(given, rentalFormOf(given), autoReturn)).toMatchObject(expected);
  }
  const returned = rental({ ...overdue, returnedAt: due, hasChangedReturnedAt: true });
  // Due on 12 April, the loan is running again, so the return that the app had entered is dropped
  // together with its mark.
  const renewed = enteredRental(returned, withDueDay(rentalFormOf(returned), day(4, 12)), true);
  expect(renewed).toMatchObject({ returnedAt: 0, hasChangedReturnedAt: false });
  // Returned on 28 March, a day before it was due, so this can't be the app's doing, and a later
  // due day leaves it alone.
  const givenBack = rental({ ...overdue, returnedAt: day(3, 28).getTime(), hasChangedReturnedAt: true });
  const longer = enteredRental(givenBack, withDueDay(rentalFormOf(givenBack), day(4, 12)), true);
  expect(longer.returnedAt).toBe(givenBack.returnedAt);
  // A book can't be back before it was borrowed: the return moves up to the new rental day.
  expect(withRentalDay(rentalFormOf(givenBack), day(3, 30)).returnedAt).toBe(day(3, 30).getTime());
  // The same day as the automatic return, but chosen by the reader and therefore stored with the
  // time of noon. That is what lets it outlast the renewal.
  const chosen = enteredRental(returned, withReturnedDay(rentalFormOf(returned), day(3, 29)), true);
  const chosenAndRenewed = enteredRental(chosen, withDueDay(rentalFormOf(chosen), day(4, 12)), true);
  expect(chosenAndRenewed.returnedDay()).toEqual(day(3, 29));
  // Clearing the day is a decision as well. The mark stays set, so the overdue loan isn't returned
  // automatically a second time.
  const stillHere = withReturnedDay(rentalFormOf(returned), null);
  expect(enteredRental(returned, stillHere, true)).toMatchObject({ returnedAt: 0 });
  const said = enteredRental(returned, withReturnedDay(rentalFormOf(returned), day(3, 29)), true);
  expect([returned, said].map((each) => each.isReturnedByItself())).toEqual([true, false]);
});
