import type { OpenDatabase } from "@/platform/database";
import { bookTable } from "./books/bookTable";
import { goalCongratsTable } from "./goals/GoalCongratsRepo";
import { goalTable } from "./goals/GoalRepo";
import { yearlyGoalTable } from "./goals/YearlyGoalRepo";
import { collectionTable, seriesTable } from "./groups/groupTables";
import { LocalDbClient } from "./LocalDbClient";
import { nameTables } from "./names/NameRepo";
import { noteTable } from "./notes/noteTable";
import { StoreTable } from "./StoreTable";
import { mainTable } from "./single/SingleRecordRepo";
import * as deltaTables from "./sync/deltaTables";
import { uploadDeltaFailLogTable } from "./sync/UploadDeltaFailLogRepo";

/** Where older versions kept the names that are offered for purchases and loans. The settings have them now. */
const olderPlaceTables = [
  new StoreTable("purchase_from", "integer"),
  new StoreTable("rental_from", "integer"),
];

/** Everything that the reader enters. Another path is for a copy that is on its way in. */
export class MainDatabase extends LocalDbClient {
  constructor(open: OpenDatabase, path = "verolind_data/new_verolind.db") {
    super(open, path, [
      mainTable,
      bookTable,
      noteTable,
      collectionTable,
      seriesTable,
      goalTable,
      yearlyGoalTable,
      goalCongratsTable,
      ...nameTables,
      ...olderPlaceTables,
      deltaTables.outgoingDeltas,
    ]);
  }
}

/** The changes that travel between devices. */
export class DeltaDatabase extends LocalDbClient {
  constructor(open: OpenDatabase) {
    const { uploadingDeltas, downloadedDeltas, pendingDownloadedDeltas, appliedDeltaKeys } = deltaTables;
    const { knownChanges } = deltaTables;
    super(open, "delta/new_delta.db", [
      uploadingDeltas,
      downloadedDeltas,
      pendingDownloadedDeltas,
      appliedDeltaKeys,
      knownChanges,
    ]);
  }
}

export class SyncLogDatabase extends LocalDbClient {
  constructor(open: OpenDatabase) {
    super(open, "log/new_sync_log.db", [uploadDeltaFailLogTable]);
  }
}
