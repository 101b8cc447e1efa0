import { ChangeCloud } from "@/cloud/ChangeCloud";
import { recordError } from "@/cloud/crashReports";
import type { JsonMap } from "@/model/JsonMap";
import { DeltaModel } from "@/model/sync/DeltaModel";
import { locate } from "@/platform/locator";
import { DeltaRepo } from "@/storage/sync/DeltaRepo";
import { KnownChangeRepo } from "@/storage/sync/KnownChangeRepo";
import { SyncMarks } from "@/storage/sync/SyncMarks";

const FIRST_PAGE = 20;
const PAGE_CHARACTERS = 1_048_576;
const LARGEST_PAGE = 100;

/** How many changes fill a page, by the size of some of them. */
export function deltaPageLimit(averageSize: number): number {
  return Math.min(Math.max(Math.floor(PAGE_CHARACTERS / averageSize), 1), LARGEST_PAGE);
}

/** Fetches the changes that the account took since the last time, those of this device included. */
export class DownloadDeltas {
  constructor(
    private readonly cloud = locate(ChangeCloud),
    private readonly deltas = locate(DeltaRepo),
    private readonly marks = locate(SyncMarks),
    private readonly known = locate(KnownChangeRepo),
  ) {}

  async call(goesOn: () => boolean = () => true): Promise<void> {
    let after = await this.marks.lastDownloaded();
    for (let limit = FIRST_PAGE; goesOn(); ) {
      const page = await this.cloud.read({ after, limit });
      // Any other page may have been cut short for its size.
      if (page.length === 0) return;
      await this.deltas.putDownloadedAll(page.flatMap(readOrReport));
      await this.known.keep(page);
      // Only now: what is fetched twice is known by its name, what was skipped is lost.
      after = page.at(-1)!.uploaded_at as number;
      await this.marks.saveLastDownloaded(after);
      if (limit === FIRST_PAGE) limit = deltaPageLimit(JSON.stringify(page).length / page.length);
    }
  }
}

/** One that can't be read keeps none of the others back. */
export function readOrReport(map: JsonMap): DeltaModel[] {
  try {
    return [DeltaModel.fromJson(map)];
  } catch (error) {
    recordError(new Error(`Failed to extract delta : ${error}`, { cause: error }));
    return [];
  }
}
