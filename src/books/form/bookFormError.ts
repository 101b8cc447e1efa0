import type { BookFormState } from "./BookFormState";

/** The fields that a book can't be saved without. */
export type NeededField = "title" | "total" | "totalTime" | "seriesName" | "seriesNumber";

export interface BookFormError {
  /** The key of the text that says what is missing. */
  text: string;
  field: NeededField;
}

/** The first thing that is still missing. */
export function bookFormError(form: BookFormState): BookFormError | undefined {
  const { title, pageType, realTotal, total, isSeries, seriesName, seriesNumber } = form;
  if (title === "") return { text: "books.input.error.emptyTitle", field: "title" };
  if (realTotal <= 0 && pageType === "EPISODE")
    return { text: "page.error.invalidTotalEpisode", field: "total" };
  if (realTotal <= 0 && pageType === "PAGE") return { text: "page.error.invalidTotalPage", field: "total" };
  if (total < 60 && pageType === "TIME") return { text: "page.error.invalidTotalTime", field: "totalTime" };
  if (isSeries && seriesName.trim() === "")
    return { text: "series.error.emptySeriesName", field: "seriesName" };
  if (isSeries && seriesNumber < 0)
    return { text: "series.error.invalidSeriesNumber", field: "seriesNumber" };
  return undefined;
}
