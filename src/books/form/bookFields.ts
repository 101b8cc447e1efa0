import type { BookModel } from "@/model/books/BookModel";
import { formatYmdSlash } from "@/model/books/publicationDate";
import type { FindSeriesByNameUseCase } from "@/storage/groups/seriesUseCases";
import type { BookFormState } from "./BookFormState";

/** What the form writes into a book. */

type BookFields = Partial<BookModel>;

export function describingFields(form: BookFormState): BookFields {
  return {
    title: form.title,
    isbn: form.isbn,
    language: form.language.trim(),
    authors: namesIn(form.authors),
    translators: namesIn(form.translators),
    illustrators: namesIn(form.illustrators),
    narrators: namesIn(form.narrators),
    publisher: form.publisher,
    publicationDate: formatYmdSlash(form.publicationDate),
    description: form.description,
    image: form.image,
  };
}

/** The series of the book as the form was opened with it, or another one; one that is not there yet is made. */
export async function seriesFields(
  form: BookFormState,
  opened: BookModel,
  series: FindSeriesByNameUseCase,
): Promise<BookFields> {
  if (!form.isSeries) return { series: null, seriesKey: "", seriesNumber: 0, seriesNumberDecimal: 0 };
  const found = await series.findOrCreate(form.seriesName.trim(), opened.series);
  const seriesNumber = Math.trunc(form.seriesNumber);
  return {
    series: found,
    seriesKey: found.key,
    seriesNumber,
    seriesNumberDecimal: form.seriesNumber - seriesNumber,
  };
}

function namesIn(rows: readonly string[]): string[] {
  return rows.map((name) => name.trim()).filter((name) => name !== "");
}
