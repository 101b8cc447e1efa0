import { ChangeCloud, type ChangeResult } from "@/cloud/ChangeCloud";
import { CloudError } from "@/cloud/CloudConnection";
import type { JsonMap } from "@/model/JsonMap";
import { withoutSameLogs } from "@/model/sync/bookChanges";
import type { DeltaModel } from "@/model/sync/DeltaModel";
import { dropImageFromDeltaData } from "@/model/sync/dropImageFromDeltaData";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { DeltaRepo } from "@/storage/sync/DeltaRepo";
import { KnownChangeRepo } from "@/storage/sync/KnownChangeRepo";
import { FileNotFoundError, ImageTransfer } from "./ImageTransfer";
import { backoffFor } from "./retryDelays";
import { UpsertUploadDeltaFailLog } from "./UpsertUploadDeltaFailLog";

/** So many are held in memory: an import leaves thousands. */
const PAGE = 500;
const MOST_AT_ONCE = 100;
const MOST_CHARACTERS = 500_000;
const MOST_ATTEMPTS = 4;

interface UploadWay {
  /** Also tries changes that the server has refused lately. */
  ignoreBackoff?: boolean;
  goesOn?: () => boolean;
}

const always = () => true;

/** What the server says of the whole request, not of one change in it. */
const REFUSED_AS_A_WHOLE = [400, 413];

/**
 * Sends what was changed here, in the order in which it was changed. Only what the server says of a change itself counts
 * against it: while the server can't be reached, nothing is touched.
 */
export class UploadDeltas {
  constructor(
    private readonly cloud = locate(ChangeCloud),
    private readonly deltas = locate(DeltaRepo),
    private readonly images = locate(ImageTransfer),
    private readonly failLog = locate(UpsertUploadDeltaFailLog),
    private readonly known = locate(KnownChangeRepo),
  ) {}

  /**
   * Answers whether something was sent, or nothing had to be. Fails when the server can't be reached. What is left when
   * `goesOn` says no is sent the next time.
   */
  async call({ ignoreBackoff = false, goesOn = always }: UploadWay = {}): Promise<boolean> {
    const resting = new Set<string>();
    let sentAny = false;
    for (let after = 0; ; ) {
      const page = await this.deltas.unsentDeltas(after, PAGE);
      if (page.length === 0 || !goesOn()) return sentAny || after === 0;
      if (await this.sendPage(page, resting, ignoreBackoff, goesOn)) sentAny = true;
      after = page.at(-1)!.createdAt;
    }
  }

  /** `resting` are the records whose first change can't go yet: the later ones wait for it. */
  private async sendPage(
    waiting: readonly DeltaModel[],
    resting: Set<string>,
    ignoreBackoff: boolean,
    goesOn: () => boolean,
  ): Promise<boolean> {
    let sentAny = false;
    let batch: { delta: DeltaModel; map: JsonMap }[] = [];
    let size = 0;
    const send = async () => {
      if (batch.length > 0 && goesOn() && (await this.send(batch, resting))) sentAny = true;
      batch = [];
      size = 0;
    };
    const now = Date.now();
    for (const delta of waiting) {
      if (resting.has(delta.groupKey)) continue;
      if (!ignoreBackoff && isResting(delta, now)) {
        resting.add(delta.groupKey);
        logError(`[UploadDeltas] 격리 건너뜀: ${delta.groupKey} (attemptCount=${delta.attemptCount})`);
        continue;
      }
      if (!delta.imagesFollow && delta.imageOperations.some(({ isDone }) => !isDone)) {
        await send();
        await this.sendImages(delta);
      }
      const map = { ...delta.toJson(), data: withoutSameLogs(delta.data) };
      const characters = JSON.stringify(map).length;
      if (batch.length === MOST_AT_ONCE || size + characters > MOST_CHARACTERS) await send();
      if (resting.has(delta.groupKey)) continue;
      batch.push({ delta, map });
      size += characters;
    }
    await send();
    return sentAny;
  }

  /** Those that can't go yet follow later; the change itself doesn't wait for them. */
  private async sendImages(delta: DeltaModel): Promise<void> {
    for (const operation of delta.imageOperations.filter(({ isDone }) => !isDone)) {
      try {
        await this.images.runImageOperation(operation);
        operation.isDone = true;
      } catch (error) {
        if (!(error instanceof FileNotFoundError)) {
          logError(`e = ${error}`);
          return this.deltas.updateUploading(Object.assign(delta, { imagesFollow: true }));
        }
        dropImageFromDeltaData(delta, operation);
        delta.imageOperations = delta.imageOperations.filter((other) => other !== operation);
      }
    }
  }

  private async send(
    batch: readonly { delta: DeltaModel; map: JsonMap }[],
    resting: Set<string>,
  ): Promise<boolean> {
    let results: ChangeResult[];
    try {
      results = await this.cloud.upload(batch.map(({ map }) => map));
    } catch (error) {
      if (!(error instanceof CloudError && REFUSED_AS_A_WHOLE.includes(error.status))) throw error;
      if (batch.length === 1) {
        await this.keepFailure(batch[0]!.delta, error, resting);
        return false;
      }
      let sentAny = false;
      for (const one of batch) {
        if (!resting.has(one.delta.groupKey) && (await this.send([one], resting))) sentAny = true;
      }
      return sentAny;
    }
    const sent: DeltaModel[] = [];
    const taken = batch.map(({ map }, index) => ({ ...map, uploaded_at: results[index]?.uploaded_at ?? 0 }));
    await this.known.keep(taken.filter(({ uploaded_at }) => uploaded_at > 0));
    for (const [index, { delta }] of batch.entries()) {
      const { error } = results[index] ?? { error: "held" };
      if (error === "held") resting.add(delta.groupKey);
      else if (error) await this.keepFailure(delta, error, resting);
      else sent.push(delta);
    }
    await this.deltas.markSent(sent);
    return results.some(({ error }) => !error);
  }

  private async keepFailure(delta: DeltaModel, error: unknown, resting: Set<string>): Promise<void> {
    const { type, modelKey, method, attemptCount } = delta;
    logError(
      `[UploadDeltas] 실패: ${type}/${modelKey} (${method}) attemptCount=${attemptCount}, error=${error}`,
    );
    resting.add(delta.groupKey);
    delta.attemptCount++;
    delta.lastError = String(error);
    delta.lastAttemptAt = Date.now();
    delta.quarantined = delta.attemptCount > MOST_ATTEMPTS;
    await this.deltas.updateUploading(delta);
    await this.failLog.call(delta, error);
  }
}

function isResting({ quarantined, attemptCount, lastAttemptAt }: DeltaModel, now: number): boolean {
  return quarantined && now < lastAttemptAt + backoffFor(attemptCount);
}
