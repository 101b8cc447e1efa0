import type { TextKey } from "@/text/textKeys";
import { isName } from "@/ui/fields/checkName";
import type { BookFormState } from "./BookFormState";
import type { BookLengthForm } from "./BookLengthForm";

/** The fields that a book can't be saved without. */
export type NeededField = "title" | "pages" | "time" | "seriesName" | "seriesNumber";

export interface BookFormError {
  /** The key of the text that says what is missing. */
  text: TextKey;
  field: NeededField;
}

/** The first thing that is still missing. A book on the shelf is compared with how its form began. */
export function bookFormError(form: BookFormState, initial?: BookFormState): BookFormError | undefined {
  const { title, isSeries, seriesName, seriesNumber } = form;
  if (!isName(title, initial?.title)) return { text: "books.input.error.emptyTitle", field: "title" };
  const error = lengthError(form, initial);
  if (error) return error;
  if (isSeries && !isName(seriesName, initial?.isSeries ? initial.seriesName : undefined)) {
    return { text: "series.error.emptySeriesName", field: "seriesName" };
  }
  if (isSeries && seriesNumber < 0) {
    return { text: "series.error.invalidSeriesNumber", field: "seriesNumber" };
  }
  return undefined;
}

/** A length that nobody knew may stay unknown. */
export function lengthError(form: BookLengthForm, initial?: BookLengthForm): BookFormError | undefined {
  const { pageType, pages, time } = form;
  if (pageType === initial?.pageType && pages === initial.pages && time === initial.time) return undefined;
  if (pageType === "EPISODE" && pages <= 0) return { text: "page.error.invalidTotalEpisode", field: "pages" };
  if (pageType === "PAGE" && pages <= 0) return { text: "page.error.invalidTotalPage", field: "pages" };
  if (pageType === "TIME" && time < 60) return { text: "page.error.invalidTotalTime", field: "time" };
  return undefined;
}
