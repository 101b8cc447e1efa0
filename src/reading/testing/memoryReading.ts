import { BookModel } from "@/model/books/BookModel";
import type { FieldsOf } from "@/model/mapFields";
import { locate } from "@/platform/locator";
import { AppEventBus, ReadSessionEventBus } from "@/state/eventBuses";
import { SettingsBloc } from "@/state/SettingsBloc";
import { memoryServices } from "@/storage/testing/memoryServices";
import { EditTimelineUseCase } from "../history/EditTimelineUseCase";
import { ReadSessionState } from "../session/ReadSessionState";
import { SaveReadSessionUseCase } from "../session/SaveReadSessionUseCase";
import { ChangeReadingsUseCase } from "../steps/ChangeReadingsUseCase";
import { DeleteReadingUseCase } from "../steps/DeleteReadingUseCase";
import { EndReadingUseCase } from "../steps/EndReadingUseCase";
import { PauseReadingUseCase, ResumeReadingUseCase } from "../steps/pauseUseCases";
import { StartReadingUseCase } from "../steps/StartReadingUseCase";

/** Everything that a reading needs but the screen, on the real engine in memory. For tests. */
export async function memoryReading(...disk: Parameters<typeof memoryServices>) {
  const { files, ...storage } = await memoryServices(...disk);
  const settings = locate(SettingsBloc);
  const saveSession = locate(SaveReadSessionUseCase);

  const events: string[] = [];
  storage.books.readEndEvents.listen(({ type }) => events.push(type));
  locate(ReadSessionEventBus).listen(() => events.push("session"));
  locate(AppEventBus).listen(({ type }) => events.push(type));

  const stored = async () => (await storage.books.get("b"))!;
  return {
    storage,
    files,
    settings,
    events,
    stored,
    saveSession,
    changeReadings: locate(ChangeReadingsUseCase),
    startReading: locate(StartReadingUseCase),
    pauseReading: locate(PauseReadingUseCase),
    resumeReading: locate(ResumeReadingUseCase),
    endReading: locate(EndReadingUseCase),
    deleteReading: locate(DeleteReadingUseCase),
    editTimeline: locate(EditTimelineUseCase),

    addBook(fields: FieldsOf<BookModel> = {}) {
      return storage.books.addNew(new BookModel("Emma", fields), { key: "b" });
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
