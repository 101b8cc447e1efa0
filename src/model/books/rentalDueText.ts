import { translate, translateCount } from "@/text/texts";

/** When a borrowed book has to go back; a number below 0 says since how many days it should have. */
export function rentalDueText(daysLeft: number): string {
  if (daysLeft === 0) return translate("books.rentals.bookToReturnToday");
  const key = daysLeft < 0 ? "books.rentals.bookOverdue" : "books.rentals.bookToReturnIn";
  return translateCount(key, Math.abs(daysLeft));
}

/** The warning that the same text wears; none while there is time. */
export function rentalDueColor(daysLeft: number): string | undefined {
  if (daysLeft < 0) return "#f44336";
  return daysLeft <= 3 ? "#ff5722" : undefined;
}
