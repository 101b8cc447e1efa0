import { replaceLiveDatabase } from "./replaceLiveDatabase";
import { whileCopiesRest } from "./whileCopiesRest";
import { withIncomingDatabase } from "./withIncomingDatabase";

/** Puts a single database in the place of the live one. The pictures stay. When it fails, nothing has changed. */
export class RestoreLocalDatabaseFileUseCase {
  call(database: Blob): Promise<void> {
    return whileCopiesRest(() => withIncomingDatabase(database, (incoming) => replaceLiveDatabase(incoming)));
  }
}
