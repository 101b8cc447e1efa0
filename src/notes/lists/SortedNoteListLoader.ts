import { locate } from "@/platform/locator";
import { followSettings } from "@/state/followSettings";
import { SettingsBloc } from "@/state/SettingsBloc";
import type { RecordFilter } from "@/storage/RecordFilter";
import { NoteListLoader, noteOrder } from "./NoteListLoader";

/** The orders of lists with notes from many books. */
export const SORT_BY_TIME = ["CREATED_AT_DESC", "CREATED_AT_ASC"];

/** A list in the order that one of the reader's settings names. */
export class SortedNoteListLoader extends NoteListLoader {
  private readonly sortType: () => string;

  constructor(setting: "memorizeNoteSortType" | "likedNoteSortType", filter?: RecordFilter) {
    const sortType = () => locate(SettingsBloc).settings[setting];
    super(() => ({ filter, sort: noteOrder(sortType()) }));
    this.sortType = sortType;
  }

  override start(): void {
    super.start();
    this.own(followSettings(this.sortType, () => this.restart()));
  }
}
