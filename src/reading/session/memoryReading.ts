import { BookModel } from "@/model/books/BookModel";
import type { FieldsOf } from "@/model/mapFields";
import { memoryDatabases } from "@/platform/memoryDatabase";
import { memoryFiles } from "@/platform/memoryFiles";
import { AppEventBus, ReadSessionEventBus } from "@/state/eventBuses";
import { SettingsBloc } from "@/state/SettingsBloc";
import { memoryStorage } from "@/storage/memoryStorage";
import { recordUseCases } from "@/storage/recordUseCases";
import { readingUseCases } from "../steps/readingUseCases";
import { ReadSessionState } from "./ReadSessionState";
import { SaveReadSessionUseCase } from "./SaveReadSessionUseCase";

/** Everything that a reading needs but the screen, on the real engine in memory. For tests. */
export async function memoryReading(databases = memoryDatabases()) {
  const storage = await memoryStorage(databases);
  const files = memoryFiles();
  const records = recordUseCases(storage, files);
  const sessionEvents = new ReadSessionEventBus();
  const appEvents = new AppEventBus();
  const steps = readingUseCases(storage, records, files, sessionEvents, appEvents);
  const settings = new SettingsBloc(storage.settings);
  const saveSession = new SaveReadSessionUseCase(
    steps.changeReadings,
    records.updateBook,
    storage.timerRecord,
    appEvents,
    settings,
  );

  const events: string[] = [];
  storage.books.readEndEvents.listen(({ type }) => events.push(type));
  sessionEvents.listen(() => events.push("session"));
  appEvents.listen(({ type }) => events.push(type));

  const stored = async () => (await storage.books.get("b"))!;
  return {
    ...{ storage, files, settings, events, stored, saveSession },
    ...steps,

    addBook(fields: FieldsOf<BookModel> = {}) {
      return storage.books.add(new BookModel("Emma", fields), { key: "b" });
    },

    /** Reads on in the reading under way, or in the given one. */
    async read(changes: Partial<ReadSessionState>): Promise<boolean> {
      const { seconds = 0, sessionTime, reading, timerStartMillis } = changes;
      const options = { sessionTime, reading, timerStartMillis };
      const session = ReadSessionState.init(await stored(), seconds ?? 0, options);
      return saveSession.call({ ...session, ...changes });
    },
  };
}
