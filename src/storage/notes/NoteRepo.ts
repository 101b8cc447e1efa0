import { NoteModel } from "@/model/notes/NoteModel";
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
}
