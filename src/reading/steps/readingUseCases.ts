import type { FileStore } from "@/platform/FileStore";
import type { AppEventBus, ReadSessionEventBus } from "@/state/eventBuses";
import type { Storage } from "@/storage/openStorage";
import type { recordUseCases } from "@/storage/recordUseCases";
import { EditTimelineUseCase } from "../history/EditTimelineUseCase";
import { ChangeReadingsUseCase } from "./ChangeReadingsUseCase";
import { DeleteReadingUseCase } from "./DeleteReadingUseCase";
import { EndReadingUseCase } from "./EndReadingUseCase";
import { PauseReadingUseCase, ResumeReadingUseCase } from "./pauseUseCases";
import { StartReadingUseCase } from "./StartReadingUseCase";

/** The steps of a reading, from its start to its end. */
export function readingUseCases(
  storage: Storage,
  { updateBook }: ReturnType<typeof recordUseCases>,
  files: FileStore,
  sessionEvents: ReadSessionEventBus,
  appEvents: AppEventBus,
) {
  const { books, notes, deltas, tempBook, timerRecord } = storage;
  const changeReadings = new ChangeReadingsUseCase(
    books,
    updateBook,
    tempBook,
    timerRecord,
    sessionEvents,
    appEvents,
  );
  return {
    changeReadings,
    startReading: new StartReadingUseCase(updateBook, notes),
    pauseReading: new PauseReadingUseCase(updateBook),
    resumeReading: new ResumeReadingUseCase(updateBook),
    endReading: new EndReadingUseCase(changeReadings),
    editTimeline: new EditTimelineUseCase(updateBook, books),
    deleteReading: new DeleteReadingUseCase(updateBook, notes, deltas, files),
  };
}
