import { DatabaseEngine } from "./DatabaseEngine";
import type { EngineMethod } from "./databaseFiles";
import { loadSqlite } from "./loadSqlite";
import { openPrivateDisk, type PrivateDisk } from "./privateDisk";
import { isDiskFull, runOnDisk } from "./runOnDisk";
import { SoleHolder } from "./SoleHolder";
import { areFilesClosed, closeSpareRoom, keepSpareRoom, openSpareRoom } from "./spareRoom";

export interface DatabaseRequest {
  id: number;
  method: EngineMethod;
  args: unknown[];
}

export type ToWorker =
  | DatabaseRequest
  | "take over"
  | "give way"
  /** The page is left, and may be kept for the way back. */
  | "let go";

export type FromWorker =
  | { id: number; result: unknown }
  | { id: number; error: string; diskFull: boolean }
  | { state: "starting" | "open" | "elsewhere" | "unanswered" | "taken over" }
  | { state: "failed"; error: string }
  /** Another tab takes over: whatever isn't written yet must be written now. */
  | "asked to give way"
  /** This worker has lost its files, and answers nothing more. These databases were open. */
  | { ended: string[] };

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
/** The page still has its handles on them. A worker that goes on for another one is named after them. */
let openBefore: string[] = JSON.parse(self.name);
let lastWords: ReturnType<typeof setTimeout>;
let wantsToTakeOver: (() => void) | undefined;
let hasEnded = false;

let queue: Promise<unknown> = Promise.resolve();
inTurn(() => takeHold(false));

self.onmessage = ({ data }: MessageEvent<ToWorker>) => {
  if (data === "give way") giveWay();
  else if (data === "let go") inTurn(rest);
  else if (data !== "take over") inTurn(() => answer(data));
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
    // Another tab was there before this worker could go on.
    if (!askToGiveWay && openBefore.length > 0) return tell({ state: "taken over" });
    tell({ state: askToGiveWay ? "unanswered" : "elsewhere" });
    await new Promise<void>((wanted) => {
      wantsToTakeOver = wanted;
    });
    wantsToTakeOver = undefined;
    return takeHold(true);
  }
  try {
    disk = await openPrivateDisk(await sqlite);
    engine = new DatabaseEngine(await sqlite, disk);
    for (const path of openBefore) await engine.open(path);
  } catch (error) {
    letGo();
    throw error;
  }
  tell({ state: "open" });
  await openSpareRoom();
  // Only a help: the app goes on without it.
  setTimeout(() => inTurn(() => engine && keepSpareRoom().catch(() => {})), SPARE_ROOM_AFTER_MS);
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
  closeSpareRoom();
  holder.release();
}

function rest(): void {
  if (!engine) return;
  letGo();
  end(openBefore);
}

function end(open: string[]): void {
  hasEnded = true;
  holder.release();
  tell({ ended: open });
}

async function answer({ id, method, args }: DatabaseRequest): Promise<void> {
  if (hasEnded) return;
  try {
    if (!engine && method === "close") return tell({ id, result: undefined });
    if (!engine) throw new Error("The databases are not open in this tab");
    const result = await runOnDisk(engine, method, args);
    tell({ id, result }, result instanceof Uint8Array ? [result.buffer] : []);
  } catch (error) {
    // A browser that has closed the files says so only after what is under way.
    await new Promise((next) => setTimeout(next));
    if (engine && areFilesClosed()) return end(engine.openPaths());
    tell({ id, error: error instanceof Error ? error.message : String(error), diskFull: isDiskFull(error) });
  }
}

function tell(message: FromWorker, transfer: Transferable[] = []): void {
  self.postMessage(message, { transfer });
}
