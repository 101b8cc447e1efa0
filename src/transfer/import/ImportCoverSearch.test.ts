/*
 * Runs the cover search twice over the same forty books without covers, first with no store
 * answering, then with one that answers every question with "Book 7".
 */
import { expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { foundBook, memoryStores } from "@/search/testing/memoryStores";
import { memoryServices } from "@/storage/testing/memoryServices";
import { ImportCoverSearch } from "./ImportCoverSearch";

test("imported books get the covers that stores have, and nothing else of them changes", async () => {
  const { books } = await memoryServices();
  const { answers, asked } = memoryStores();
  vi.spyOn(console, "error").mockImplementation(() => {});
  const entries = Array.from({ length: 40 }, (_, i) => new KeyedRecord(`${i}`, new BookModel(`Book ${i}`)));
  await books.putAll(entries, { delta: null });
  const run = async () => {
    let looked = 0;
    // A new search for each run, since ten silences would stay with the old one and end the next
    // run before its first book.
    await new ImportCoverSearch().run(
      entries,
      () => looked++,
      () => true,
    );
    // At most 14: the tenth silence stops the loops, and up to four lookups are still under way by
    // then.
    return looked;
  };
  // Off-line, it is given up soon.
  expect(await run()).toBeLessThan(20);
  expect(asked.length).toBeLessThan(60);

  const image = "https://covers.example/1.jpg";
  answers.openLibrarySearchBookOpenApi = () => [foundBook("Book 7", { image, publisher: "Other", page: 5 })];
  expect(await run()).toBe(40);
  expect((await books.get("7"))!.value).toMatchObject({ image, publisher: "", link: "", title: "Book 7" });
  // The store offered "Book 7" here too, and a cover of another title must not be taken.
  expect((await books.get("8"))!.value.image).toBe("");
});
