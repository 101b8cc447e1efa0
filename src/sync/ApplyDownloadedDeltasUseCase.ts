import { UnreachableError } from "@/cloud/CloudConnection";
import { recordError } from "@/cloud/crashReports";
import type { DeltaModel } from "@/model/sync/DeltaModel";
import { SyncStateModel } from "@/model/sync/SyncStateModel";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { SyncStateRepo } from "@/storage/single/SyncStateRepo";
import { DeltaRepo } from "@/storage/sync/DeltaRepo";
import { DeviceIdStore } from "@/storage/sync/DeviceIdStore";
import { SyncMarks } from "@/storage/sync/SyncMarks";
import { type ApplyResult, DeltaApplier, type IncomingDelta } from "./apply/DeltaApplier";
import { ImageTransfer } from "./ImageTransfer";
import { versionOf } from "./UpdateSyncHealthUseCase";

const BATCH = 500;
const IMAGES_AT_ONCE = 6;
const KEPT_PARKED_MS = 30 * 24 * 60 * 60 * 1000;

/**
 * Brings the downloaded changes into the stores. The order in which the server took them is the truth, for changes of
 * this device, too: those that it took behind one of another device are applied once more, and so are those that it
 * doesn't have yet. So all devices end with the same records.
 */
export class ApplyDownloadedDeltasUseCase {
  constructor(
    private readonly deltas = locate(DeltaRepo),
    private readonly deviceId = locate(DeviceIdStore),
    private readonly marks = locate(SyncMarks),
    private readonly state = locate(SyncStateRepo),
    private readonly images = locate(ImageTransfer),
    private readonly applier = locate(DeltaApplier),
  ) {}

  /** Answers whether all of them are applied: where a picture can't be had, it and what follows stay for the next time. */
  async call(goesOn: () => boolean = () => true): Promise<boolean> {
    const did = await this.deviceId.get();
    const unused = new Set<string>();
    let isRepeating = false;
    let hasBegun = false;
    let isWhole = true;
    while (isWhole && goesOn()) {
      const batch = await this.deltas.downloadedDeltas(BATCH);
      if (batch.length === 0) break;
      const known = await this.deltas.appliedOf(batch);
      const repeatUpTo = await this.marks.repeatUpTo();
      const changes: IncomingDelta[] = [];
      for (const delta of batch) {
        const isOwn = delta.did === did;
        if (isOwn && !isRepeating && delta.createdAt > repeatUpTo) continue;
        isRepeating = true;
        // After a kill: behind one that is applied once more, the others have to follow again.
        if ((known.has(delta.docId) && !hasBegun) || !isValid(delta)) continue;
        hasBegun = true;
        changes.push({ delta, isOwn });
      }
      const held = await this.fetchImages(changes);
      const finished = held ? batch.slice(0, batch.indexOf(held)) : batch;
      await this.receive(finished.filter((delta) => delta.did === did));
      const done = new Set(finished);
      await this.apply(
        changes.filter(({ delta }) => done.has(delta)),
        unused,
      );
      await this.finish(finished, did);
      isWhole = !held;
    }
    if (isRepeating) await this.repeatUnsent(unused);
    // Only now: a note that went with its reading can have come back.
    for (const path of unused) await this.images.removeUnusedImage(path);
    return isWhole;
  }

  /** Tries again what could not be applied: the app may be newer by now. */
  async applyPendingDownloadedDeltas(): Promise<void> {
    const pending = await this.deltas.pendingDownloadedDeltas();
    const known = pending.filter((delta) => delta.modelVersion <= versionOf(delta.type));
    if (known.length === 0) return;
    const result = await this.applier.apply(known.map((delta) => ({ delta, isOwn: false })));
    await this.settle(result, new Set());
    const parked = new Set(result.parked);
    for (const delta of known) {
      const isOld = Date.now() - delta.createdAt > KEPT_PARKED_MS;
      if (isOld || !parked.has(delta)) await this.deltas.removePending(delta.docId);
    }
  }

  /** Gives the first change that has to wait for a picture. */
  private async fetchImages(changes: readonly IncomingDelta[]): Promise<DeltaModel | null> {
    const wanted = changes.flatMap(({ delta }) =>
      delta.imageOperations
        .filter(({ method }) => method === "add")
        .map(({ filePath }) => ({ delta, filePath })),
    );
    for (let start = 0; start < wanted.length; start += IMAGES_AT_ONCE) {
      const some = wanted.slice(start, start + IMAGES_AT_ONCE);
      const failures = await Promise.all(some.map(({ filePath }) => this.failureOf(filePath)));
      const index = failures.findIndex((failure) => failure instanceof UnreachableError);
      if (index >= 0) return some[index]!.delta;
    }
    return null;
  }

  private async failureOf(path: string): Promise<unknown> {
    try {
      await this.images.downloadImageFile(path);
      return null;
    } catch (error) {
      logError(`e = ${error}`);
      return error;
    }
  }

  /** The server has them, also where its answer was lost. */
  private async receive(own: readonly DeltaModel[]): Promise<void> {
    if (own.length > 0)
      await this.deltas.markSent(await this.deltas.getUploading(own.map(({ docId }) => docId)));
  }

  /** `unused` gets the pictures that may have lost their last record. */
  private async apply(changes: readonly IncomingDelta[], unused: Set<string>): Promise<void> {
    if (changes.length === 0) return;
    await this.settle(await this.applier.apply(changes), unused);
    const others = changes.filter(({ isOwn }) => !isOwn).flatMap(({ delta }) => delta.imageOperations);
    for (const { method, filePath } of others) if (method === "delete") unused.add(filePath);
  }

  private async settle({ failures, parked, lostImages }: ApplyResult, unused: Set<string>): Promise<void> {
    for (const failure of failures) recordError(failure);
    await this.deltas.addPendingDownloadedDeltas(parked);
    for (const path of lostImages) unused.add(path);
  }

  private async finish(deltas: readonly DeltaModel[], did: string): Promise<void> {
    const last = deltas.at(-1);
    if (!last) return;
    await this.deltas.markApplied(...deltas.filter((delta) => delta.did !== did));
    const state = (await this.state.get()) ?? new SyncStateModel();
    if (last.uploadedAt > state.lastAppliedDeltaUploadedAt) {
      state.lastAppliedDeltaUploadedAt = last.uploadedAt;
      await this.state.save(state);
    }
    await this.deltas.removeDownloadedAll(deltas);
  }

  /** Applies once more what couldn't be sent yet, until there is none left: the reader goes on writing meanwhile. */
  async repeatUnsent(unused = new Set<string>()): Promise<void> {
    for (let after = 0; ; ) {
      const batch = await this.deltas.unsentDeltas(after, BATCH);
      if (batch.length === 0) return;
      await this.apply(
        batch.map((delta) => ({ delta, isOwn: true })),
        unused,
      );
      after = batch.at(-1)!.createdAt;
    }
  }
}

const isValid = ({ type, method, modelKey }: DeltaModel) => Boolean(type && method && modelKey);
