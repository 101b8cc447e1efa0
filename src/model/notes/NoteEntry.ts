import type { KeyedRecord } from "../KeyedRecord";
import type { NoteModel } from "./NoteModel";

/** A stored note. */
export type NoteEntry = KeyedRecord<string, NoteModel>;
