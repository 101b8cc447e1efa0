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
  const { title, isSeries, seriesName, seriesNumber } = form;
  if (title === "") return { text: "books.input.error.emptyTitle", field: "title" };
  const error = lengthError(form);
  if (error) return error;
  if (isSeries && seriesName.trim() === "") {
    return { text: "series.error.emptySeriesName", field: "seriesName" };
  }
  if (isSeries && seriesNumber < 0) {
    return { text: "series.error.invalidSeriesNumber", field: "seriesNumber" };
  }
  return undefined;
}

export function lengthError({
  pageType,
  realTotal,
  total,
}: Pick<BookFormState, "pageType" | "realTotal" | "total">): BookFormError | undefined {
  if (pageType === "EPISODE" && realTotal <= 0) {
    return { text: "page.error.invalidTotalEpisode", field: "total" };
  }
  if (pageType === "PAGE" && realTotal <= 0) return { text: "page.error.invalidTotalPage", field: "total" };
  if (pageType === "TIME" && total < 60) return { text: "page.error.invalidTotalTime", field: "totalTime" };
  return undefined;
}
