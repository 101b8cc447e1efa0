import { DatabaseEngine } from "./DatabaseEngine";
import type { EngineMethod } from "./databaseFiles";
import { loadSqlite } from "./loadSqlite";
import { openPrivateDisk, type PrivateDisk } from "./privateDisk";
import { isDiskFull, runOnDisk } from "./runOnDisk";
import { SoleHolder } from "./SoleHolder";
import { keepSpareRoom } from "./spareRoom";

export type ToWorker = { id: number; method: EngineMethod; args: unknown[] } | "take over" | "give way";

export type FromWorker =
  | { id: number; result: unknown }
  | { id: number; error: string; diskFull: boolean }
  | { state: "starting" | "open" | "elsewhere" | "taken over" }
  | { state: "failed"; error: string }
  /** Another tab takes over: whatever isn't written yet must be written now. */
  | "asked to give way";

/** How long the page may take to write what is still open. */
const LAST_WORDS_MS = 2000;
const SPARE_ROOM_AFTER_MS = 3000;

const sqlite = loadSqlite();
const holder = new SoleHolder(() => {
  tell("asked to give way");
  clearTimeout(lastWords);
  lastWords = setTimeout(giveWay, LAST_WORDS_MS);
});

let disk: PrivateDisk | undefined;
let engine: DatabaseEngine | undefined;
let openBefore: string[] = [];
let lastWords: ReturnType<typeof setTimeout>;
let wantsToTakeOver: (() => void) | undefined;

let queue: Promise<unknown> = Promise.resolve();
inTurn(() => takeHold(false));

self.onmessage = ({ data }: MessageEvent<ToWorker>) => {
  if (data === "give way") giveWay();
  else if (data !== "take over") inTurn(() => answer(data.id, data.method, data.args));
  else if (wantsToTakeOver) wantsToTakeOver();
  else inTurn(() => takeHold(true));
};

/** Everything runs one after the other, from the first opening to the last write before giving way. */
function inTurn(work: () => unknown): void {
  queue = queue.then(work).catch((error) => tell({ state: "failed", error: String(error) }));
}

async function takeHold(askToGiveWay: boolean): Promise<void> {
  if (engine) return;
  tell({ state: "starting" });
  if (!(await holder.take(askToGiveWay))) {
    tell({ state: "elsewhere" });
    await new Promise<void>((wanted) => {
      wantsToTakeOver = wanted;
    });
    wantsToTakeOver = undefined;
    return takeHold(true);
  }
  try {
    disk = await openPrivateDisk(await sqlite);
    engine = new DatabaseEngine(await sqlite, disk);
    // The page still has its handles on them.
    for (const path of openBefore) await engine.open(path);
  } catch (error) {
    letGo();
    throw error;
  }
  tell({ state: "open" });
  setTimeout(keepSpareRoom, SPARE_ROOM_AFTER_MS);
}

function giveWay(): void {
  clearTimeout(lastWords);
  inTurn(() => {
    if (!engine) return;
    letGo();
    tell({ state: "taken over" });
  });
}

function letGo(): void {
  if (engine) openBefore = engine.closeAll();
  engine = undefined;
  disk?.release();
  holder.release();
}

async function answer(id: number, method: EngineMethod, args: unknown[]): Promise<void> {
  try {
    if (!engine && method === "close") return tell({ id, result: undefined });
    if (!engine) throw new Error("The databases are not open in this tab");
    const result = await runOnDisk(engine, method, args);
    tell({ id, result }, result instanceof Uint8Array ? [result.buffer] : []);
  } catch (error) {
    tell({ id, error: error instanceof Error ? error.message : String(error), diskFull: isDiskFull(error) });
  }
}

function tell(message: FromWorker, transfer: Transferable[] = []): void {
  self.postMessage(message, { transfer });
}
