/*
 * Lets the reader enter or change one loan. The fields work on a RentalForm, and the functions of
 * RentalForm keep its days and dates in step, so a field never sets a date that depends on another
 * by itself. The given rental stays untouched: on saving, enteredRental builds a new one from it
 * and the form, and that one goes to onSave.
 */
import { useState } from "react";
import type { RentalModel } from "@/model/books/RentalModel";
import { addDays } from "@/model/calendarDays";
import { isSameValue } from "@/model/isSameValue";
import { useSettings } from "@/state/useSettings";
import type { TextKeyIn } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { AutocompleteField } from "@/ui/fields/AutocompleteField";
import { DateField } from "@/ui/fields/DateField";
import { keyboards } from "@/ui/fields/keyboards";
import { LabelledTextField } from "@/ui/fields/LabelledTextField";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { forgetEntry } from "../form/rememberEntries";
import { LogEntryPage } from "../log/LogEntryPage";
import {
  dueDayOf,
  enteredRental,
  rentalFormOf,
  withDueDay,
  withRentalDay,
  withReturnedDay,
} from "./RentalForm";

declare module "@/ui/navigation/screens" {
  interface Screens {
    book_rental_log_input: {
      args: {
        title: string;
        /**
         * Gives the form its first values, and on saving also what the form doesn't hold, such as
         * whether an automatic return has already been dealt with.
         */
        rental: RentalModel;
        /** Answers `false` when it could not be stored. */
        onSave: (rental: RentalModel) => unknown;
      };
    };
  }
}

/** Who has lent a book, and until when. */
export default function RentalInputPage({ title, rental, onSave }: ScreenArgs<"book_rental_log_input">) {
  const { dateFormat, rentalFromList, autoReturnOverdueRentals } = useSettings();
  // Kept from the first render, as the state against which changes are measured. Putting a field
  // back to its old value therefore counts as no change.
  const [initial] = useState(() => rentalFormOf(rental));
  // The days stay as typed, so that the field can be empty for a moment. The due date isn't stored
  // but follows from them. Moving the rental day keeps the due day instead: 7 days from 28 March
  // become 5 when the loan starts on 30 March, as it is still due on 4 April.
  const [form, setForm] = useState(initial);
  const text = (key: TextKeyIn<"books.rentals">) => translate(`books.rentals.${key}`);
  // Shared by the date fields, which can thus reach 36,500 days ahead, about a hundred years. The
  // due and return dates add the rental day as their first.
  const dates = { pattern: dateFormat, last: addDays(new Date(), 36_500) };
  // A new loan has no return to show. Once the reader has touched the field it has to stay:
  // clearing it sets returnedAt to 0, and without isReturnDecided it would vanish under his hands.
  const showsReturn = form.returnedAt > 0 || form.isReturnDecided || rental.hasChangedReturnedAt;
  return (
    <LogEntryPage
      title={title}
      hasChanges={!isSameValue(form, initial)}
      onSave={() => onSave(enteredRental(rental, form, autoReturnOverdueRentals))}
    >
      <DateField
        {...dates}
        label={text("rentalAt")}
        value={form.rentalDay}
        onChange={(day) => day && setForm(withRentalDay(form, day))}
      />
      <DateField
        {...dates}
        label={text("returnDueDate")}
        value={dueDayOf(form)}
        first={form.rentalDay}
        onChange={(day) => day && setForm(withDueDay(form, day))}
      />
      <LabelledTextField
        {...keyboards.whole}
        label={text("rentalDays")}
        value={form.days}
        maxLength={4}
        enterKeyHint="next"
        autoComplete="off"
        onFocus={(event) => event.currentTarget.select()}
        onChange={(days) => setForm({ ...form, days })}
      />
      {showsReturn && (
        <DateField
          {...dates}
          label={text("returnedAt")}
          value={form.returnedAt > 0 ? new Date(form.returnedAt) : null}
          first={form.rentalDay}
          isClearable
          onChange={(day) => setForm(withReturnedDay(form, day))}
        />
      )}
      <AutocompleteField
        label={text("from")}
        value={form.from}
        suggestions={rentalFromList}
        enterKeyHint="next"
        onChange={(from) => setForm({ ...form, from })}
        onDelete={(from) => forgetEntry("rentalFromList", from)}
      />
      <LabelledTextField
        label={text("memo")}
        value={form.memo}
        enterKeyHint="done"
        onChange={(memo) => setForm({ ...form, memo })}
      />
    </LogEntryPage>
  );
}
