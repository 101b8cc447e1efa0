import { fetchParserScript } from "@/cloud/fetchParserScript";
import { isJsonMap } from "@/model/JsonMap";
import { documentsPath, FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logDebug, logError } from "@/platform/log";
import { parserScriptKey } from "@/platform/parserScriptKey";
import { isSigned } from "./isSigned";

const FOLDER = `${documentsPath}/verolind_data/js_parsers`;
/** The checksum of each script that was fetched, by its name. */
const METADATA = `${FOLDER}/metadata.json`;

/** Finds the parser scripts of the book stores: a newer copy on the device, else the one that came with the app. */
export class JsScriptLoader {
  private readonly cache = new Map<string, string>();
  private updated = false;

  constructor(
    private readonly files = locate(FileStore),
    /** Without one, no script is fetched. */
    private readonly key = parserScriptKey,
  ) {}

  async load(name: string): Promise<string> {
    const known = this.cache.get(name);
    if (known !== undefined) return known;
    const script = (await this.loadLocal(name)) ?? (await this.loadFromAssets(name));
    this.cache.set(name, script);
    return script;
  }

  /** Fetches newer copies of the scripts, once in a run of the app. They are used from the next reading on. */
  async update(names: readonly string[]): Promise<void> {
    if (this.updated || this.key === "") return;
    this.updated = true;
    const metadata = await this.loadMetadata();
    const before = JSON.stringify(metadata);
    for (const name of names) {
      await this.downloadIfChanged(name, metadata).catch((error) =>
        logError(`[JsScriptLoader] download failed: ${name}`, error),
      );
    }
    if (JSON.stringify(metadata) === before) return;
    await this.files
      .write(METADATA, JSON.stringify(metadata))
      .catch((error) => logError("[JsScriptLoader] metadata save failed: ", error));
    this.cache.clear();
  }

  private async loadMetadata(): Promise<Record<string, string>> {
    try {
      if (!(await this.files.exists(METADATA))) return {};
      const metadata: unknown = JSON.parse(await (await this.files.read(METADATA)).text());
      if (isJsonMap(metadata) && Object.values(metadata).every((each) => typeof each === "string"))
        return metadata;
      throw new TypeError("It holds something else");
    } catch (error) {
      logError("[JsScriptLoader] metadata load failed: ", error);
      return {};
    }
  }

  private async downloadIfChanged(name: string, metadata: Record<string, string>): Promise<void> {
    const found = await fetchParserScript(name, metadata[name]);
    if (typeof found === "string") return logDebug(`[JsScriptLoader] ${found}: ${name}`);
    const { script, checksum, signature } = found;
    if (!(await isSigned(`${name}\n${script}`, signature, this.key)))
      throw new Error("It is not signed by us");
    await this.files.write(`${FOLDER}/${name}.js`, script);
    metadata[name] = checksum;
    logDebug(`[JsScriptLoader] downloaded: ${name}`);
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
