/*
 * Stores notes and builds the deltas that tell other devices about them. A note points to a
 * reading of its book by number, so withReading looks that reading up in the stored book and adds
 * its creation time to the delta. Added notes go through it when they have a reading, updated ones
 * only when the number changed.
 */
import type { JsonMap } from "@/model/JsonMap";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { NoteModel } from "@/model/notes/NoteModel";
import type { DateRange } from "@/model/stats/dateRanges";
import type { DeltaModel } from "@/model/sync/DeltaModel";
import { noteAddDelta, noteDeleteDelta, noteUpdateDelta } from "@/model/sync/deltaBuilders";
import type { LocalDbClient } from "../LocalDbClient";
import { SyncingRepo } from "../SyncingRepo";
import type { DeltaRepo } from "../sync/DeltaRepo";
import { noteTable } from "./noteTable";

/** Stands in a note's change for the time when its reading was made. */
export const READING = "read_created_at";

export class NoteRepo extends SyncingRepo<NoteModel> {
  constructor(client: LocalDbClient, deltas: DeltaRepo) {
    super(
      client,
      {
        table: noteTable,
        modelType: "note",
        fromJson: NoteModel.fromJson,
        addDelta: noteAddDelta,
        updateDelta: noteUpdateDelta,
        deleteDelta: noteDeleteDelta,
      },
      deltas,
    );
  }

  /** The books that notes of a time belong to, each with when the note was written. */
  async readTimes({ start, end }: DateRange): Promise<{ bookKey: string; time: number }[]> {
    const db = await this.client.database();
    const { column } = noteTable.filterColumn("created_at");
    // Both ends of the range count, since "between" includes them.
    const rows = await db.query(`select bid, ${column} from notes where ${column} between ? and ?`, [
      start.getTime(),
      end.getTime(),
    ]);
    return rows.map(([bookKey, time]) => ({ bookKey: bookKey as string, time: time as number }));
  }

  protected override async addDelta(note: NoteModel): Promise<DeltaModel> {
    return this.withReading(noteAddDelta(note), note);
  }

  protected override async updateDelta(
    stored: KeyedRecord<string, NoteModel>,
    note: NoteModel,
  ): Promise<DeltaModel> {
    const delta = noteUpdateDelta(stored.value, note);
    // When only the text changes, the reading is the same and the plain delta is enough; going
    // from reading 1 to 2 sends the new one's time.
    return stored.value.readNth === note.readNth ? delta : this.withReading(delta, note);
  }

  /** A reading can have another number on another device. */
  private async withReading(delta: DeltaModel, { bid, readNth }: NoteModel): Promise<DeltaModel> {
    // Numbers below 1 stand for no reading.
    if (readNth < 1) return delta;
    const db = await this.client.database();
    const [row] = await db.query("select value -> 'reads' from books where key = ?", [bid]);
    // A missing book gives no row and a book without readings gives null; both become an empty
    // list.
    const reads: JsonMap[] = JSON.parse((row?.[0] as string | undefined) ?? "[]");
    const reading = reads.find(({ nth }) => nth === readNth);
    // Without a matching reading the delta goes out unchanged.
    if (reading) delta.data = { ...delta.data, [READING]: reading.created_at };
    return delta;
  }
}
