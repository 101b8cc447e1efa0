import { fetchParserScript } from "@/cloud/fetchParserScript";
import { isJsonMap } from "@/model/JsonMap";
import { documentsPath, FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logDebug, logError } from "@/platform/log";
import { parserScriptKey } from "@/platform/parserScriptKey";
import { isSigned } from "./isSigned";
import { scriptVersion } from "./scriptVersion";

const FOLDER = `${documentsPath}/verolind_data/js_parsers`;
/** The checksum of each script that was fetched, by its name. */
const METADATA = `${FOLDER}/metadata.json`;

/** Finds the parser scripts of the book stores: the copy that was fetched, or the one that came with the app if it is newer. */
export class JsScriptLoader {
  private readonly cache = new Map<string, string>();
  private readonly asked = new Set<string>();
  private updating = Promise.resolve();

  constructor(
    private readonly files = locate(FileStore),
    /** Without one, no script is fetched. */
    private readonly key = parserScriptKey,
  ) {}

  async load(name: string): Promise<string> {
    const known = this.cache.get(name);
    if (known !== undefined) return known;
    const local = await this.loadLocal(name);
    const bundled = await this.loadFromAssets(name).catch((error) => {
      logError(`[JsScriptLoader] failed to load ${name}: `, error);
      if (local === undefined) throw error;
    });
    const isLocalNewer = scriptVersion(local ?? "") > scriptVersion(bundled ?? "");
    const script = local !== undefined && (bundled === undefined || isLocalNewer) ? local : bundled!;
    logDebug(`[JsScriptLoader] loaded from ${script === bundled ? "assets" : "local"}: ${name}`);
    this.cache.set(name, script);
    return script;
  }

  /** Fetches newer copies of the scripts, of each once in a run of the app. They are used from the next reading on. */
  update(names: readonly string[]): Promise<void> {
    const wanted = this.key === "" ? [] : names.filter((name) => !this.asked.has(name));
    for (const name of wanted) this.asked.add(name);
    // One after the other: they share the record of checksums.
    if (wanted.length > 0) this.updating = this.updating.then(() => this.download(wanted));
    return this.updating;
  }

  private async download(names: readonly string[]): Promise<void> {
    const metadata = await this.loadMetadata();
    const before = JSON.stringify(metadata);
    for (const name of names) {
      await this.downloadIfNewer(name, metadata).catch((error) =>
        logError(`[JsScriptLoader] download failed: ${name}`, error),
      );
    }
    if (JSON.stringify(metadata) === before) return;
    await this.files
      .write(METADATA, JSON.stringify(metadata))
      .catch((error) => logError("[JsScriptLoader] metadata save failed: ", error));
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

  private async downloadIfNewer(name: string, metadata: Record<string, string>): Promise<void> {
    const found = await fetchParserScript(name, metadata[name]);
    if (typeof found === "string") return logDebug(`[JsScriptLoader] ${found}: ${name}`);
    const { script, checksum, signature } = found;
    if (!(await isSigned(`${name}\n${script}`, signature, this.key)))
      throw new Error("It is not signed by us");
    // Whoever got hold of the server could bring back one whose faults he knows.
    if (scriptVersion(script) <= scriptVersion(await this.load(name)))
      return logDebug(`[JsScriptLoader] no newer than ours: ${name}`);
    await this.files.write(`${FOLDER}/${name}.js`, script);
    metadata[name] = checksum;
    this.cache.delete(name);
    logDebug(`[JsScriptLoader] downloaded: ${name}`);
  }

  private async loadLocal(name: string): Promise<string | undefined> {
    const path = `${FOLDER}/${name}.js`;
    try {
      if (!(await this.files.exists(path))) return undefined;
      return await (await this.files.read(path)).text();
    } catch (error) {
      logError(`[JsScriptLoader] local file load failed: ${name}`, error);
      return undefined;
    }
  }

  private async loadFromAssets(name: string): Promise<string> {
    const path = `/res/js_parsers/${name}.js`;
    const answer = await fetch(path);
    if (!answer.ok) throw new Error(`${path} was answered with ${answer.status}`);
    return answer.text();
  }
}
