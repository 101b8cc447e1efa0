import type { ChangeCloud, ChangeRange, ChangeResult } from "@/cloud/ChangeCloud";
import { CloudError, UnreachableError } from "@/cloud/CloudConnection";
import type { CloudFunctions } from "@/cloud/CloudFunctions";
import type { FileCloud } from "@/cloud/FileCloud";
import type { UserCloud } from "@/cloud/UserCloud";
import type { JsonMap } from "@/model/JsonMap";

const copyOf = <T>(value: T): T => JSON.parse(JSON.stringify(value));

/** Decides before and after each request whether the way to the server breaks. */
export type Fails = (request: string) => boolean;

/** An account in memory, for tests: one ordered list of changes, a document, and files. */
export class MemoryCloud {
  taken: JsonMap[] = [];
  files = new Map<string, Blob>();
  document: JsonMap | null = null;
  /** Changes that it never takes. */
  refuses: (change: JsonMap) => boolean = () => false;
  /** It has no room for pictures. */
  isFull = false;
  /** The names of changes that came once more after they had gone with older data. */
  returned: string[] = [];
  private known = new Set<string>();
  private time = 0;

  constructor(private readonly clock = () => Date.now()) {}

  changes(fails: Fails = () => false): ChangeCloud {
    const cross = crossing(fails);
    return {
      upload: (changes: readonly JsonMap[]): Promise<ChangeResult[]> =>
        cross("upload", () => {
          const refused = new Set<string>();
          return changes.map((change): ChangeResult => {
            const id = idOf(change);
            if (refused.has(change.model_key)) return { id, error: "held" };
            if (!this.refuses(change)) return this.take(copyOf(change));
            refused.add(change.model_key);
            return { id, error: "invalid" };
          });
        }),
      read: ({ after, before = Number.POSITIVE_INFINITY, limit }: ChangeRange): Promise<JsonMap[]> =>
        cross("read", () => {
          const range = this.taken.filter(({ uploaded_at: time }) => time > after && time < before);
          return copyOf(range.slice(0, limit));
        }),
      count: () => cross("count", () => this.taken.length),
      lastTime: (ago = 0) =>
        cross("lastTime", () => Math.min(this.taken.at(-1)?.uploaded_at ?? 0, this.clock() - ago)),
      deleteUntil: (time: number) =>
        cross("deleteUntil", () => {
          this.taken = this.taken.filter(({ uploaded_at }) => uploaded_at > time);
        }),
    } as ChangeCloud;
  }

  pictures(fails: Fails = () => false): FileCloud {
    const cross = crossing(fails);
    return {
      put: (path: string, content: Blob) =>
        cross(`put ${path}`, () => {
          if (this.isFull && path.includes("images")) throw new CloudError("account-full", 507);
          this.files.set(path, content);
        }),
      get: (path: string) => cross(`get ${path}`, () => this.files.get(path) ?? null),
      delete: (path: string) => cross(`delete ${path}`, () => void this.files.delete(path)),
      list: (folder: string) =>
        cross(`list ${folder}`, () =>
          [...this.files]
            .filter(([path]) => path.startsWith(`${folder}/`))
            .map(([path, { size }]) => ({ name: path.slice(folder.length + 1), size })),
        ),
    } as FileCloud;
  }

  user(fails: Fails = () => false): UserCloud {
    const cross = crossing(fails);
    return {
      read: () => cross("read", () => copyOf(this.document)),
      write: (document: JsonMap) =>
        cross("write", () => {
          this.document = copyOf(document);
        }),
      update: (fields: JsonMap, _device: string, expected?: { dbVersion: number }) =>
        cross("update", () => {
          const held = this.document?.dbVersion ?? 0;
          if (expected && held !== expected.dbVersion) throw new CloudError("changed", 409);
          this.document = { ...this.document, ...copyOf(fields) };
        }),
    } as unknown as UserCloud;
  }

  functions(fails: Fails = () => false): CloudFunctions {
    const cross = crossing(fails);
    return {
      backupUserData: () => cross("backupUserData", () => true),
      setBackupZipDoc: () => cross("setBackupZipDoc", () => "copy"),
      deleteBackupZipDoc: () => cross("deleteBackupZipDoc", () => {}),
    } as unknown as CloudFunctions;
  }

  /** What an operator saves, and what he later puts back. */
  save(): () => void {
    const saved = { taken: copyOf(this.taken), document: copyOf(this.document) };
    const [files, known] = [new Map(this.files), new Set(this.known)];
    return () => Object.assign(this, { ...copyOf(saved), files: new Map(files), known: new Set(known) });
  }

  private take(change: JsonMap): ChangeResult {
    const id = idOf(change);
    const known = this.taken.find((other) => idOf(other) === id);
    if (!known) {
      this.time = Math.max(this.clock(), this.time + 1);
      this.taken.push({ ...change, uploaded_at: this.time });
      if (this.known.has(id)) this.returned.push(id);
      this.known.add(id);
    }
    return { id, uploaded_at: (known ?? this.taken.at(-1)!).uploaded_at };
  }
}

const idOf = ({ created_at, did }: JsonMap) => `${created_at}-${did}`;

function crossing(fails: Fails) {
  return async <T>(request: string, work: () => T): Promise<T> => {
    if (fails(request)) throw new UnreachableError();
    const answer = work();
    if (fails(`answer to ${request}`)) throw new UnreachableError();
    return answer;
  };
}
