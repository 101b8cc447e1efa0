/*
 * Lists the loans of one book and turns what the reader does on a card into a change of the log.
 * Changes go through onChange as functions of the current entries, so nothing here edits the list
 * itself. Adding and editing share one page; after it closes, a loan that is still out leads to
 * the offer of reminders.
 */
import { RentalModel } from "@/model/books/RentalModel";
import { translate } from "@/text/texts";
import { pushPage } from "@/ui/navigation/navigator";
import { LogSection } from "../log/LogSection";
import { type ChangeLog, type LogProps, putEntry, removeEntry } from "../log/logEntries";
import { offerReturnNotices } from "./offerReturnNotices";
import { RentalCard } from "./RentalCard";

/** The loans of a book. */
export function RentalListSection({ entries, onChange, isCompact }: LogProps<RentalModel>) {
  function giveBack(rental: RentalModel): void {
    // Marks a copy, because putEntry is given the old loan beside the new one, and the shown entry
    // must not change ahead of the log.
    const returned = new RentalModel({ ...rental });
    returned.markReturned();
    onChange((rentals) => putEntry(rentals, rental, returned));
  }
  return (
    <LogSection name="books.rentals" isCompact={isCompact} onAdd={() => enterRental(null, onChange)}>
      {entries.map((rental, index) => (
        <RentalCard
          key={String(index)}
          rental={rental}
          onEdit={() => enterRental(rental, onChange)}
          onDelete={() => onChange((rentals) => removeEntry(rentals, rental))}
          onReturn={() => giveBack(rental)}
        />
      ))}
    </LogSection>
  );
}

/** Opens the page on which a loan is changed, or a new one is entered. */
async function enterRental(rental: RentalModel | null, onChange: ChangeLog<RentalModel>): Promise<void> {
  // Stays undefined when the page is left without saving, and then no reminders are offered.
  let last: RentalModel | undefined;
  await pushPage("book_rental_log_input", {
    title: translate(rental ? "books.rentals.edit" : "books.rentals.add"),
    rental: rental ?? new RentalModel(),
    onSave: (entered) => {
      last = entered;
      // The answer is passed on, since the page learns from `false` that the loan could not be
      // stored.
      return onChange((rentals) => putEntry(rentals, rental, entered));
    },
  });
  // Asked after the page has closed, and just for a loan that still has to go back.
  if (last?.isPendingReturn()) await offerReturnNotices();
}
