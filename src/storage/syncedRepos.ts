/*
 * Builds a fresh set of repositories on the database it is given; they share one `DeltaRepo`, by
 * default the located one.
 */
import { locate } from "@/platform/locator";
import { BookRepo } from "./books/BookRepo";
import type { MainDatabase } from "./databases";
import { GoalRepo } from "./goals/GoalRepo";
import { YearlyGoalRepo } from "./goals/YearlyGoalRepo";
import { CollectionRepo } from "./groups/CollectionRepo";
import { SeriesRepo } from "./groups/SeriesRepo";
import { NoteRepo } from "./notes/NoteRepo";
import { DeltaRepo } from "./sync/DeltaRepo";

/**
 * Derived from the function, so a repository added there appears here by itself. Callers pick them
 * by property name, as `applierOn` does with `book`, `collection` and `series`.
 */
export type SyncedRepos = ReturnType<typeof syncedRepos>;

/** All that travels between devices, in a database beside the live one. */
export function syncedRepos(main: MainDatabase, deltas = locate(DeltaRepo)) {
  return {
    goal: new GoalRepo(main, deltas),
    yearlyGoal: new YearlyGoalRepo(main, deltas),
    collection: new CollectionRepo(main, deltas),
    series: new SeriesRepo(main, deltas),
    note: new NoteRepo(main, deltas),
    book: new BookRepo(main, deltas),
  };
}
