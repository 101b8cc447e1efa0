import { addDays, daysBetween, startOfDate } from "../calendarDays";
import { type JsonMap, readInteger, readRequiredText, readTruth } from "../JsonMap";
import type { FieldsOf } from "../mapFields";
import { RecordBaseModel } from "../RecordBaseModel";

export class RentalModel extends RecordBaseModel {
  /** Who lent the book. */
  from = "";
  memo = "";
  /** 0 when it is not known; the rental then counts from today. */
  rentalAt = 0;
  days = 0;
  /** 0 until the book is returned. */
  returnedAt = 0;
  /** Whether the rental was already looked at after its due day, so that it is returned by itself only once. */
  hasChangedReturnedAt = false;

  constructor(fields: FieldsOf<RentalModel> = {}) {
    super(fields.createdAt, fields.updatedAt);
    this.assign(fields);
  }

  static fromJson(map: JsonMap): RentalModel {
    const rental = new RentalModel();
    rental.from = readRequiredText(map, "from");
    rental.memo = readRequiredText(map, "memo");
    rental.rentalAt = readInteger(map, "rental_at");
    rental.days = readInteger(map, "days");
    rental.returnedAt = readInteger(map, "returned_at");
    rental.hasChangedReturnedAt = readTruth(map, "has_changed_returned_at");
    rental.readBase(map);
    return rental;
  }

  toJson(): JsonMap {
    return {
      from: this.from,
      memo: this.memo,
      rental_at: this.rentalAt,
      days: this.days,
      returned_at: this.returnedAt,
      has_changed_returned_at: this.hasChangedReturnedAt,
      ...this.baseJson(),
    };
  }

  isWithin(start: Date, end: Date): boolean {
    return start.getTime() <= this.rentalAt && this.rentalAt <= end.getTime();
  }

  rentalDay(): Date {
    return startOfDate(this.rentalAt < 1 ? new Date() : new Date(this.rentalAt));
  }

  returnedDay(): Date | null {
    return this.returnedAt < 1 ? null : startOfDate(new Date(this.returnedAt));
  }

  dueDate(): Date {
    return addDays(this.rentalDay(), this.days);
  }

  isToReturn(): boolean {
    return this.returnedAt < 1;
  }

  isPendingReturn(): boolean {
    return this.isToReturn() && this.daysLeft() >= 0;
  }

  isOverdue(): boolean {
    return this.isToReturn() && this.daysLeft() < 0;
  }

  isOverdueFlagged(): boolean {
    return this.hasChangedReturnedAt && this.isOverdue();
  }

  /** Whether nobody said that the book went back: on the day when it was due, it merely counts as returned. */
  isReturnedByItself(): boolean {
    return this.returnedAt > 0 && this.returnedAt === this.dueDate().getTime();
  }

  markReturned(time = Date.now()): void {
    // Not before it was borrowed.
    this.returnedAt = Math.max(time, this.rentalAt);
    this.hasChangedReturnedAt = true;
  }

  /**
   * Looks once at a rental whose due day has passed. With automatic return, it counts as returned on that day; without,
   * it stays out, also when the reader switches automatic return on later.
   */
  lookAtOverdue(autoReturn: boolean): void {
    if (!this.isOverdue() || this.hasChangedReturnedAt) return;
    if (autoReturn) this.returnedAt = this.dueDate().getTime();
    this.hasChangedReturnedAt = true;
  }

  /** Days from today to the due date; negative when it has passed. */
  daysLeft(): number {
    return daysBetween(new Date(), this.dueDate());
  }
}
