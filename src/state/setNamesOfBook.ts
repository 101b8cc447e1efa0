/*
 * Brings the records of a name list in line with the names of one book. The names are tidied
 * first; then, in one turn of the list, the book is taken out of records it no longer belongs to
 * and added under names it lacks.
 */
import { BookGroupEntry } from "@/model/BookGroupEntry";
import type { KeyedRecord } from "@/model/KeyedRecord";
import type { NameRepo } from "@/storage/names/NameRepo";

type NameRecord = KeyedRecord<number, BookGroupEntry>;

/** Puts a book under these names of a list, and under no others. A name without a book leaves the list. */
export function setNamesOfBook(list: NameRepo, bookKey: string, names: readonly string[]): Promise<void> {
  const wanted = new Set(names.map((name) => name.trim()).filter((name) => name !== ""));
  return list.inTurn(async () => {
    const present = await list.findByBook(bookKey);
    for (const record of present) {
      // A successful delete means the record stays, and strikes the name off, so what is left in
      // the set afterwards still has to be added.
      if (!wanted.delete(record.value.name)) await removeBook(list, record, bookKey);
    }
    for (const name of wanted) await addBook(list, name, bookKey);
  });
}

async function removeBook(list: NameRepo, record: NameRecord, bookKey: string): Promise<void> {
  const { name, bids } = record.value;
  const others = bids.filter((key) => key !== bookKey);
  if (others.length === 0) await list.delete(record);
  else await list.update(record.copyWith(new BookGroupEntry(name, others)));
}

async function addBook(list: NameRepo, name: string, bookKey: string): Promise<void> {
  const records = await list.findByName(name);
  if (records.length === 0) await list.add(new BookGroupEntry(name, [bookKey]));
  // If several records share the name, the book is added to each.
  for (const record of records) {
    await list.update(record.copyWith(new BookGroupEntry(name, [...record.value.bids, bookKey])));
  }
}
