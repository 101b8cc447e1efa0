import { readFileSync } from "node:fs";
import variant from "@jitl/quickjs-wasmfile-release-sync";
import { newQuickJSWASMModuleFromVariant } from "quickjs-emscripten-core";
import type { askStore } from "@/cloud/askStore";
import type { SearchSource } from "@/model/books/SearchSource";
import { JsEngineService, resultOf } from "../scripts/JsEngineService";
import { runScript } from "../scripts/runScript";
import { JsBookCrawlerApi } from "../stores/JsBookCrawlerApi";
import { JsScriptLoader } from "../stores/JsScriptLoader";

const engine = newQuickJSWASMModuleFromVariant(variant);

/** Runs scripts in the engine itself, without a worker around it. */
class DirectEngine extends JsEngineService {
  constructor(private readonly patience: number) {
    super();
  }

  override async callParseFunction(script: string, call: string): Promise<string | null> {
    return resultOf(runScript(await engine, script, call, this.patience));
  }
}

/** Has the scripts that are given, and else those of the app. */
class FileLoader extends JsScriptLoader {
  constructor(private readonly scripts: Record<string, string>) {
    super({} as never, "");
  }

  override async load(name: string): Promise<string> {
    return this.scripts[name] ?? readFileSync(`public/res/js_parsers/${name}.js`, "utf8");
  }
}

type Answer = string | { status?: number; headers?: Record<string, string>; content?: string | Uint8Array };

/** A crawler that works without a browser and without a network. For tests. */
export function memoryCrawler(
  source: SearchSource,
  answer: (request: Parameters<typeof askStore>[0]) => Answer,
  scripts: Record<string, string> = {},
  /** How long a script may take, in milliseconds. A busy machine takes its time. */
  patience = 10_000,
): JsBookCrawlerApi {
  const ask: typeof askStore = async (request) => {
    const given = answer(request);
    const {
      status = 200,
      headers = {},
      content = "",
    } = typeof given === "string" ? { content: given } : given;
    const bytes = typeof content === "string" ? new TextEncoder().encode(content) : content;
    return { status, headers: new Headers(headers), content: bytes.slice().buffer as ArrayBuffer };
  };
  return new JsBookCrawlerApi(source, new FileLoader(scripts), new DirectEngine(patience), ask);
}
