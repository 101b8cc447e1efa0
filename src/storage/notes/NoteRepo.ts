import { NoteModel } from "@/model/notes/NoteModel";
import type { DateRange } from "@/model/stats/dateRanges";
import { noteAddDelta, noteDeleteDelta, noteUpdateDelta } from "@/model/sync/deltaBuilders";
import type { LocalDbClient } from "../LocalDbClient";
import { SyncingRepo } from "../SyncingRepo";
import type { DeltaRepo } from "../sync/DeltaRepo";
import { noteTable } from "./noteTable";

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
    const rows = await db.query(`select bid, ${column} from notes where ${column} between ? and ?`, [
      start.getTime(),
      end.getTime(),
    ]);
    return rows.map(([bookKey, time]) => ({ bookKey: bookKey as string, time: time as number }));
  }
}
