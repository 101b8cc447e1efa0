import type { OpenDatabase } from "@/platform/database";
import { bookTable } from "./books/bookTable";
import { goalCongratsTable } from "./goals/GoalCongratsRepo";
import { goalTable } from "./goals/GoalRepo";
import { yearlyGoalTable } from "./goals/YearlyGoalRepo";
import { collectionTable, seriesTable } from "./groups/groupTables";
import { LocalDbClient } from "./LocalDbClient";
import { nameTables } from "./names/NameRepo";
import { noteTable } from "./notes/noteTable";
import { mainTable } from "./single/SingleRecordRepo";
import * as deltaTables from "./sync/deltaTables";
import { uploadDeltaFailLogTable } from "./sync/UploadDeltaFailLogRepo";

/** Everything that the reader enters. */
export class MainDatabase extends LocalDbClient {
  constructor(open: OpenDatabase) {
    super(open, "verolind_data/new_verolind.db", [
      mainTable,
      bookTable,
      noteTable,
      collectionTable,
      seriesTable,
      goalTable,
      yearlyGoalTable,
      goalCongratsTable,
      ...nameTables,
      deltaTables.outgoingDeltas,
    ]);
  }
}

/** The changes that travel between devices. */
export class DeltaDatabase extends LocalDbClient {
  constructor(open: OpenDatabase) {
    const { uploadingDeltas, downloadedDeltas, pendingDownloadedDeltas, appliedDeltaKeys } = deltaTables;
    super(open, "delta/new_delta.db", [
      uploadingDeltas,
      downloadedDeltas,
      pendingDownloadedDeltas,
      appliedDeltaKeys,
    ]);
  }
}

export class SyncLogDatabase extends LocalDbClient {
  constructor(open: OpenDatabase) {
    super(open, "log/new_sync_log.db", [uploadDeltaFailLogTable]);
  }
}
