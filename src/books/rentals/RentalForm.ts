import { RentalModel } from "@/model/books/RentalModel";
import { addDays, daysBetween, sameTimeOn, startOfDate } from "@/model/calendarDays";
import { parseWholePart } from "@/text/typedNumbers";

/** What the page of a rental holds while it is open. */
export interface RentalForm {
  /** Who lent the book. */
  from: string;
  memo: string;
  rentalDay: Date;
  /** As typed. The due day follows from it. */
  days: string;
  /** 0 until the book is returned. */
  returnedAt: number;
  /** The reader has said on this page whether, and when, the book was returned. */
  isReturnDecided: boolean;
}

export function rentalFormOf(rental: RentalModel): RentalForm {
  const { from, memo, days, returnedAt } = rental;
  return {
    from,
    memo,
    returnedAt,
    isReturnDecided: false,
    rentalDay: rental.rentalDay(),
    days: String(days),
  };
}

export function dueDayOf({ rentalDay, days }: RentalForm): Date {
  return addDays(rentalDay, parseWholePart(days));
}

export function withDueDay(form: RentalForm, dueDay: Date): RentalForm {
  return { ...form, days: String(Math.max(daysBetween(form.rentalDay, dueDay), 0)) };
}

/** The due day stays, and so does the return, unless the book is borrowed after it. */
export function withRentalDay(form: RentalForm, rentalDay: Date): RentalForm {
  const returnedAt = form.returnedAt && Math.max(form.returnedAt, startOfDate(rentalDay).getTime());
  return withDueDay({ ...form, rentalDay, returnedAt }, dueDayOf(form));
}

/** At this time of day: what the app returns by itself is returned at midnight. */
export function withReturnedDay(form: RentalForm, day: Date | null): RentalForm {
  const returnedAt = day ? sameTimeOn(day, Date.now()).getTime() : 0;
  return { ...form, returnedAt, isReturnDecided: true };
}

/** The rental as it was entered. One whose due day has passed is looked at right away. */
export function enteredRental(rental: RentalModel, form: RentalForm, autoReturn: boolean): RentalModel {
  const { returnedAt, isReturnDecided } = form;
  const entered = new RentalModel({
    ...rental,
    from: form.from.trim(),
    memo: form.memo.trim(),
    rentalAt: startOfDate(form.rentalDay).getTime(),
    days: parseWholePart(form.days),
    returnedAt,
    hasChangedReturnedAt: rental.hasChangedReturnedAt || isReturnDecided,
  });
  if (!isReturnDecided) {
    // The app itself said that it was returned on its due day. It wasn't, when it is borrowed for longer.
    const isRenewed = entered.daysLeft() >= 0 && rental.isReturnedByItself();
    if (isRenewed) entered.returnedAt = 0;
    if (entered.isPendingReturn()) entered.hasChangedReturnedAt = false;
  }
  entered.lookAtOverdue(autoReturn);
  return entered;
}
