import type { PurchaseModel } from "@/model/books/PurchaseModel";
import type { RentalModel } from "@/model/books/RentalModel";
import { locate } from "@/platform/locator";
import { UpdateBookUseCase } from "@/storage/books/UpdateBookUseCase";
import { translate } from "@/text/texts";
import { showMessageDialog, tellIfFailing } from "@/ui/dialogs/dialogs";
import { updateSettingFromScreen } from "@/ui/settings/updateSettingFromScreen";
import { addEntries } from "../form/rememberEntries";

interface Logs {
  purchases: PurchaseModel;
  rentals: RentalModel;
}

const places = { purchases: "purchaseFromList", rentals: "rentalFromList" } as const;

/**
 * Changes the purchases or rentals of a book on the shelf, as they are stored at this moment, and keeps where it came from
 * to offer it the next time. Answers whether it is stored; if not, the reader knows.
 */
export async function changeStoredLog<L extends keyof Logs>(
  bookKey: string,
  log: L,
  edit: (entries: readonly Logs[L][]) => readonly Logs[L][],
): Promise<boolean> {
  let entered: Logs[L][] = [];
  let stored: unknown;
  const isDone = await tellIfFailing(async () => {
    stored = await locate(UpdateBookUseCase).change(bookKey, (book) => {
      const before = book[log] as Logs[L][];
      const after = [...edit(before)];
      entered = after.filter((entry) => !before.includes(entry));
      Object.assign(book, { [log]: after });
      book.refreshNearestReturnDue();
    });
  });
  if (isDone && !stored) showMessageDialog(translate("books.gone.title"));
  if (!stored) return false;
  const from = entered.map((entry) => entry.from);
  await updateSettingFromScreen((settings) => addEntries(settings, places[log], from));
  return true;
}
