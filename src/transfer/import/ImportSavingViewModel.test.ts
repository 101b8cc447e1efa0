/*
 * Runs imports against services in memory and checks what remains when the reader leaves, when the
 * app ends meanwhile, and when the disk is full. Each test imports 1200 rows, which are saved 500
 * at a time, so the first 500 are what must survive. `startImport` only prepares the import, which
 * lets a test subscribe or make saving fail before it calls `start`.
 */
import { expect, test, vi } from "vitest";
import { DiskFullError } from "@/platform/database";
import { FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { UiEventBus } from "@/state/eventBuses";
import { BookEventStreamSwitch } from "@/storage/books/BookEventStreamSwitch";
import { BookRepo } from "@/storage/books/BookRepo";
import { TagRepo } from "@/storage/names/NameRepo";
import { memoryServices } from "@/storage/testing/memoryServices";
import { engineOfTexts } from "@/text/texts";
import { ImportSavingViewModel } from "./ImportSavingViewModel";
import { ImportTable } from "./ImportTable";
import { tellImportOutcome } from "./importOutcome";
import { sample } from "./sources/sample";

async function startImport(rows: number) {
  vi.stubGlobal("document", { addEventListener() {}, removeEventListener() {}, hidden: true });
  const { main } = await memoryServices();
  await main.database();
  // All rows share one tag, so its count of books must equal the number of books saved.
  const records = Array.from({ length: rows }, (_, index) => [`Book ${index}`, "sea"]);
  const viewModel = new ImportSavingViewModel({
    source: sample,
    table: new ImportTable([["Title", "Tags"], ...records], sample.columns),
    meanings: { bookTypes: new Map(), statuses: new Map(), dateFormat: "yyyyMMdd" },
    onDuplicate: "overwrite",
    searchesCovers: false,
  });
  const heard: string[] = [];
  locate(BookEventStreamSwitch).listen((command) => heard.push(command));
  // Only the last command counts, and before the first one there is none, so the poll can't pass
  // until listening is the latest thing asked for.
  const hasEnded = () => expect.poll(() => heard.at(-1)).toBe("listenBookEventStream");
  const booksOfTag = async () => (await locate(TagRepo).find()).map(({ value }) => value.bidCount);
  return { viewModel, hasEnded, booksOfTag };
}

test("whoever leaves in the middle keeps what was saved by then, with its tags", async () => {
  const { viewModel, hasEnded, booksOfTag } = await startImport(1200);
  // Disposes as soon as there are results, which is after the first 500 and before the rest are
  // stored.
  viewModel.subscribe(() => viewModel.state.results.length > 0 && viewModel.dispose());
  viewModel.start();
  await hasEnded();
  expect(await locate(BookRepo).count()).toBe(500);
  expect(await booksOfTag()).toEqual([500]);
  expect(await locate(FileStore).filesIn("/documents/import_rollback_backup")).toHaveLength(1);
});

test("should the app end meanwhile, the next start can tell how far it came", async () => {
  const { viewModel, hasEnded } = await startImport(1200);
  engineOfTexts.addResource("en", "app", "import.cutShort", "{0} of {1}");
  const told: string[] = [];
  locate(UiEventBus).listen(({ text }) => told.push(text));
  viewModel.start();
  // Asks for the outcome while the import is still running, as a next start would after the app
  // had ended at this point.
  viewModel.subscribe(() => viewModel.state.results.length === 500 && void tellImportOutcome());
  await hasEnded();
  await expect.poll(() => viewModel.state.isSaving).toBe(false);
  // Once the import has ended by itself there is nothing more to tell, so the list below still
  // holds the one message.
  await tellImportOutcome();
  expect(told).toEqual(["500 of 1,200"]);
  viewModel.dispose();
});

test("a full disk ends it with a word, and what was saved stays", async () => {
  const { viewModel, hasEnded, booksOfTag } = await startImport(1200);
  const books = locate(BookRepo);
  // Bound before the spy takes the method's place; otherwise the mock would call itself.
  const save = books.saveChanges.bind(books);
  // The first save goes through to the real method, and each later one is rejected, so the disk is
  // full from the second 500 on.
  vi.spyOn(books, "saveChanges").mockImplementationOnce(save).mockRejectedValue(new DiskFullError("books"));
  viewModel.start();
  await hasEnded();
  // Hearing the last command is not enough, as the state may change a little later.
  await expect.poll(() => viewModel.state.isSaving).toBe(false);
  expect(viewModel.state).toMatchObject({ failure: "navigation.diskFull", total: 1200 });
  expect(viewModel.state.results).toHaveLength(500);
  expect(await booksOfTag()).toEqual([500]);
  viewModel.dispose();
});
