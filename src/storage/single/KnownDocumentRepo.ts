import type { JsonMap } from "@/model/JsonMap";
import { locate } from "@/platform/locator";
import { MainDatabase } from "../databases";
import type { StoredRecord } from "../Repo";
import { SingleRecordRepo } from "./SingleRecordRepo";

/**
 * The reader's document as the server had it when this device last met it. It lies beside the settings, and goes with them
 * when the data are replaced.
 */
export class KnownDocumentRepo extends SingleRecordRepo<StoredRecord> {
  constructor(client = locate(MainDatabase)) {
    super(client, "known_document", asRecord);
  }

  remember(document: JsonMap): Promise<void> {
    return this.save(asRecord(document));
  }
}

const asRecord = (map: JsonMap): StoredRecord => ({ toJson: () => map });
