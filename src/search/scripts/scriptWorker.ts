import variant from "@jitl/quickjs-wasmfile-release-sync";
import wasmLocation from "@jitl/quickjs-wasmfile-release-sync/wasm?url";
import { newQuickJSWASMModuleFromVariant, newVariant } from "quickjs-emscripten-core";
import { runScript, type ScriptAnswer } from "./runScript";

export interface ScriptCall {
  script: string;
  call: string;
  milliseconds: number;
}

/** "broken" when the engine itself failed: whoever reads it ends this worker. */
export type FromScriptWorker = "ready" | { broken: string } | ScriptAnswer;

const tell = (message: FromScriptWorker) => self.postMessage(message);
const engine = newQuickJSWASMModuleFromVariant(newVariant(variant, { wasmLocation }));
engine.then(
  () => tell("ready"),
  (error) => tell({ broken: String(error) }),
);

self.onmessage = async ({ data }: MessageEvent<ScriptCall>) => {
  try {
    tell(runScript(await engine, data.script, data.call, data.milliseconds));
  } catch (error) {
    tell({ broken: String(error) });
  }
};
