/*
 * Builds the three databases and the repositories on top of them, each repository once, and
 * returns them as one object. Construction runs from the bottom up: databases and preferences
 * first, then what depends on them, then the shared DeltaRepo, then the repositories that are
 * given it.
 */
import type { OpenDatabase } from "@/platform/database";
import type { Preferences } from "@/platform/preferences";
import { BookRepo } from "./books/BookRepo";
import { TempBookRepo } from "./books/TempBookRepo";
import { DeltaDatabase, MainDatabase, SyncLogDatabase } from "./databases";
import { GoalCongratsRepo } from "./goals/GoalCongratsRepo";
import { GoalRepo } from "./goals/GoalRepo";
import { YearlyGoalRepo } from "./goals/YearlyGoalRepo";
import { CollectionRepo } from "./groups/CollectionRepo";
import { SeriesRepo } from "./groups/SeriesRepo";
import {
  AuthorRepo,
  IllustratorRepo,
  NarratorRepo,
  PublisherRepo,
  TagRepo,
  TranslatorRepo,
} from "./names/NameRepo";
import { NoteRepo } from "./notes/NoteRepo";
import { PreferencesRepo } from "./PreferencesRepo";
import { ReadTimerRecordRepo } from "./ReadTimerRecordRepo";
import { SettingsRepo } from "./single/SettingsRepo";
import { SyncStateRepo } from "./single/SyncStateRepo";
import { UserRepo } from "./single/UserRepo";
import { VersionRepo } from "./single/VersionRepo";
import { DeltaRepo } from "./sync/DeltaRepo";
import { DeviceIdStore } from "./sync/DeviceIdStore";
import { KnownChangeRepo } from "./sync/KnownChangeRepo";
import { SyncEventBus } from "./sync/SyncEventBus";
import { UploadDeltaFailLogRepo } from "./sync/UploadDeltaFailLogRepo";

/**
 * Taken from the return value, so a repository added there is part of the type at once.
 */
export type Storage = ReturnType<typeof openStorage>;

/** The databases with all their repositories. A database opens when it is first asked for. */
export function openStorage(open: OpenDatabase, devicePreferences: Preferences) {
  const main = new MainDatabase(open);
  const delta = new DeltaDatabase(open);
  const syncLog = new SyncLogDatabase(open);
  // One instance serves the device id, the temporary book and the timer record.
  const preferences = new PreferencesRepo(devicePreferences);
  const deviceId = new DeviceIdStore(preferences);
  const syncEvents = new SyncEventBus();
  // This one DeltaRepo is shared by the repositories of books, notes, collections, series and
  // goals. It takes both the main and the delta database, so it must be made after them.
  const deltas = new DeltaRepo(main, delta, deviceId, syncEvents);
  // The lists of names get the main database without deltas, which is why the tag use cases hand
  // their delta to the rewrite of the books instead.
  return {
    main,
    delta,
    syncLog,
    preferences,
    deviceId,
    syncEvents,
    deltas,
    tempBook: new TempBookRepo(preferences),
    timerRecord: new ReadTimerRecordRepo(preferences),
    books: new BookRepo(main, deltas),
    notes: new NoteRepo(main, deltas),
    collections: new CollectionRepo(main, deltas),
    series: new SeriesRepo(main, deltas),
    goals: new GoalRepo(main, deltas),
    yearlyGoals: new YearlyGoalRepo(main, deltas),
    goalCongrats: new GoalCongratsRepo(main),
    tags: new TagRepo(main),
    authors: new AuthorRepo(main),
    translators: new TranslatorRepo(main),
    illustrators: new IllustratorRepo(main),
    narrators: new NarratorRepo(main),
    publishers: new PublisherRepo(main),
    settings: new SettingsRepo(main),
    user: new UserRepo(main),
    versions: new VersionRepo(main),
    syncState: new SyncStateRepo(main),
    knownChanges: new KnownChangeRepo(delta),
    uploadDeltaFailLog: new UploadDeltaFailLogRepo(syncLog),
  };
}
