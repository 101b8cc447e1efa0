import { locate } from "@/platform/locator";
import { FindBookWithSeriesNumberUseCase } from "@/storage/books/FindBookWithSeriesNumberUseCase";
import { translate } from "@/text/texts";
import { parseDoubleLenient } from "@/text/typedNumbers";
import { showTextInputSheet } from "@/ui/sheets/showTextInputSheet";
import { confirmSeriesNumber } from "../form/confirmSeriesNumber";

/** Asks for the place of a book in a series, again while another book has it and the reader does not want that. */
export async function askSeriesNumber(seriesKey: string, bookKey: string): Promise<number | undefined> {
  let typed: string | undefined = "";
  while (true) {
    typed = await showTextInputSheet({
      title: translate("series.inputNumber"),
      initialText: typed,
      keyboard: "decimal",
      check: (text) =>
        parseDoubleLenient(text) === null ? translate("series.error.invalidSeriesNumber") : undefined,
    });
    if (typed === undefined) return undefined;
    const number = parseDoubleLenient(typed)!;
    const other = await locate(FindBookWithSeriesNumberUseCase).call(seriesKey, number, bookKey);
    if (!other || (await confirmSeriesNumber(number, other.value))) return number;
  }
}
