import { noteAddDelta, noteDeleteDelta, noteUpdateDelta } from "@/model/deltaBuilders";
import { NoteModel } from "@/model/NoteModel";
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
