import { documentsPath, FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logDebug, logError } from "@/platform/log";

const FOLDER = `${documentsPath}/verolind_data/js_parsers`;

/** Finds the parser scripts of the book stores: a newer copy on the device, else the one that came with the app. */
export class JsScriptLoader {
  private readonly cache = new Map<string, string>();

  constructor(private readonly files = locate(FileStore)) {}

  async load(name: string): Promise<string> {
    const known = this.cache.get(name);
    if (known !== undefined) return known;
    const script = (await this.loadLocal(name)) ?? (await this.loadFromAssets(name));
    this.cache.set(name, script);
    return script;
  }

  private async loadLocal(name: string): Promise<string | undefined> {
    const path = `${FOLDER}/${name}.js`;
    try {
      if (!(await this.files.exists(path))) return undefined;
      const script = await (await this.files.read(path)).text();
      logDebug(`[JsScriptLoader] loaded from local: ${name}`);
      return script;
    } catch (error) {
      logError(`[JsScriptLoader] local file load failed: ${name}`, error);
      return undefined;
    }
  }

  private async loadFromAssets(name: string): Promise<string> {
    const path = `/res/js_parsers/${name}.js`;
    const answer = await fetch(path);
    if (!answer.ok) {
      const error = new Error(`${path} was answered with ${answer.status}`);
      logError(`[JsScriptLoader] failed to load ${name}: `, error);
      throw error;
    }
    logDebug(`[JsScriptLoader] loaded from assets: ${path}`);
    return answer.text();
  }
}
