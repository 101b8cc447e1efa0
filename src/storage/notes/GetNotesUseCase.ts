/*
 * Joins notes to their books with two queries, one for each kind of record, however many notes
 * there are.
 */
import type { KeyedRecord } from "@/model/KeyedRecord";
import type { NoteModel } from "@/model/notes/NoteModel";
import { locate } from "@/platform/locator";
import { BookRepo } from "../books/BookRepo";
import { inList } from "../RecordFilter";
import type { RepoQuery } from "../RepoQuery";
import { NoteRepo } from "./NoteRepo";

/** Notes with their books. */
export class GetNotesUseCase {
  constructor(
    private readonly notes = locate(NoteRepo),
    private readonly books = locate(BookRepo),
  ) {}

  async call(query: RepoQuery<string, NoteModel> = {}): Promise<KeyedRecord<string, NoteModel>[]> {
    const notes = await this.notes.find(query);
    // Notes of one book share its key, so three notes from two books ask for two keys.
    const bookKeys = new Set(notes.map(({ value }) => value.bid));
    const books = await this.books.find({ filter: inList("_key", [...bookKeys]) });
    const byKey = new Map(books.map((book) => [book.key, book]));
    // Notes of the same book get the same record object.
    for (const { value } of notes) value.book = byKey.get(value.bid) ?? null;
    return notes;
  }
}
