import { logDebug, logError } from "@/platform/log";
import type { ScriptAnswer } from "./runScript";
import type { FromScriptWorker, ScriptCall } from "./scriptWorker";

/** How long a call may take. The engine counts it itself, but not inside its built-in functions. */
const CALL_MS = 3000;
const GRACE_MS = 1000;

/** A script worked longer than it may, and would do so again. */
export class ScriptTimeoutError extends Error {}

const openWorker = () => new Worker(new URL("./scriptWorker.ts", import.meta.url), { type: "module" });

/**
 * Runs the parser scripts of the book stores, sealed off in a worker of their own: one that hangs or breaks its engine is
 * ended together with it.
 */
export class JsEngineService {
  private worker: Promise<Worker> | undefined;
  private turn: Promise<unknown> = Promise.resolve();

  constructor(private readonly open = openWorker) {}

  /** Loads the engine. It comes by itself with the first call. */
  async init(): Promise<void> {
    this.worker ??= this.openEngine();
    try {
      await this.worker;
    } catch (error) {
      this.worker = undefined;
      logError("[JsEngineService] init failed: ", error);
      throw new Error("[JsEngineService] not initialized. Call init() first.", { cause: error });
    }
  }

  /**
   * Evaluates a script, and then the call in its scope. Answers the result as a text, and null for a script that failed;
   * fails itself only when there is no engine, or when the script ran out of time.
   */
  callParseFunction(script: string, call: string): Promise<string | null> {
    const result = this.turn.then(() => this.run({ script, call, milliseconds: CALL_MS }));
    this.turn = result.catch(() => {});
    return result;
  }

  async dispose(): Promise<void> {
    const worker = await this.worker?.catch(() => undefined);
    this.worker = undefined;
    worker?.terminate();
  }

  private async run(call: ScriptCall): Promise<string | null> {
    await this.init();
    const worker = (await this.worker)!;
    const answer = await ask(worker, call);
    if (typeof answer === "object" && "result" in answer) return answer.result;
    if (typeof answer === "object" && "failedAt" in answer) {
      const step = answer.failedAt === "load" ? "script load" : "function call";
      logDebug(`[JsEngineService] ${step} error: ${answer.error}`);
      return resultOf(answer);
    }
    logDebug(`[JsEngineService] callParseFunction exception: ${JSON.stringify(answer)}`);
    await this.dispose();
    if (answer === NO_ANSWER) throw new ScriptTimeoutError();
    return null;
  }

  private openEngine(): Promise<Worker> {
    const worker = this.open();
    return new Promise((resolve, reject) => {
      worker.onerror = (event) => reject(event.error ?? new Error(event.message));
      worker.onmessage = ({ data }: MessageEvent<FromScriptWorker>) => {
        if (data === "ready") return resolve(worker);
        worker.terminate();
        reject(new Error(JSON.stringify(data)));
      };
    });
  }
}

/** What a call comes to; null for a script that failed. */
export function resultOf(answer: ScriptAnswer): string | null {
  if ("result" in answer) return answer.result;
  // So the engine calls what it ended itself.
  if (/\binterrupted$/.test(answer.error)) throw new ScriptTimeoutError();
  return null;
}

const NO_ANSWER: FromScriptWorker = { broken: "No answer in time" };

function ask(worker: Worker, call: ScriptCall): Promise<FromScriptWorker> {
  return new Promise((resolve) => {
    const timer = setTimeout(() => resolve(NO_ANSWER), call.milliseconds + GRACE_MS);
    const settle = (answer: FromScriptWorker) => {
      clearTimeout(timer);
      resolve(answer);
    };
    worker.onerror = (event) => settle({ broken: event.message });
    worker.onmessage = ({ data }: MessageEvent<FromScriptWorker>) => settle(data);
    worker.postMessage(call);
  });
}
