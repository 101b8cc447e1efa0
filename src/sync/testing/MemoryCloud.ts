import type { ChangeCloud, ChangeRange, ChangeResult } from "@/cloud/ChangeCloud";
import { UnreachableError } from "@/cloud/CloudConnection";
import type { FileCloud } from "@/cloud/FileCloud";
import type { JsonMap } from "@/model/JsonMap";

/** An account in memory, for tests: one ordered list of changes, and files. */
export class MemoryCloud {
  readonly taken: JsonMap[] = [];
  readonly files = new Map<string, Blob>();
  private time = 0;

  /** `fails` decides before and after each step whether the way to the server breaks. */
  changes(fails = () => false, refuses: (change: JsonMap) => boolean = () => false): ChangeCloud {
    const cross = () => {
      if (fails()) throw new UnreachableError();
    };
    return {
      upload: async (changes: readonly JsonMap[]): Promise<ChangeResult[]> => {
        cross();
        const refused = new Set<string>();
        const results = changes.map((change): ChangeResult => {
          const id = `${change.created_at}-${change.did}`;
          if (refused.has(change.model_key)) return { id, error: "held" };
          if (!refuses(change)) return this.take(JSON.parse(JSON.stringify(change)));
          refused.add(change.model_key);
          return { id, error: "invalid" };
        });
        cross();
        return results;
      },
      read: async ({ after, limit }: ChangeRange): Promise<JsonMap[]> => {
        cross();
        const page = this.taken.filter((change) => change.uploaded_at > after).slice(0, limit);
        return JSON.parse(JSON.stringify(page));
      },
    } as ChangeCloud;
  }

  pictures(fails = () => false): FileCloud {
    const cross = () => {
      if (fails()) throw new UnreachableError();
    };
    return {
      put: async (path: string, content: Blob) => {
        cross();
        this.files.set(path, content);
      },
      get: async (path: string) => {
        cross();
        return this.files.get(path) ?? null;
      },
      delete: async (path: string) => {
        cross();
        this.files.delete(path);
      },
    } as FileCloud;
  }

  private take(change: JsonMap): ChangeResult {
    const id = `${change.created_at}-${change.did}`;
    const known = this.taken.find((other) => `${other.created_at}-${other.did}` === id);
    if (!known) this.taken.push({ ...change, uploaded_at: ++this.time });
    return { id, uploaded_at: (known ?? this.taken.at(-1)!).uploaded_at };
  }
}
