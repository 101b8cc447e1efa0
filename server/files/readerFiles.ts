import type { FileStore } from "./FileStore.ts";

export const folderOf = (uid: string) => `users/${uid}`;

const PICTURES = /^verolind_data\/images\/(books|notes)\/[^/]+$/;
const PROFILE = /^profile_image\.[^/]*$/;
const ARCHIVES = /^(db|backup)\/[^/]+$/;

/** What kind of file a reader may keep under a path; null where he may keep none. */
export function kindOfFile(path: string): "picture" | "archive" | null {
  if (/\p{Cc}|\\/u.test(path)) return null;
  if (path.split("/").some((part) => part === "" || part === "." || part === "..")) return null;
  if (PICTURES.test(path) || PROFILE.test(path)) return "picture";
  return ARCHIVES.test(path) ? "archive" : null;
}

const KNOWN_FOR_MS = 10 * 60_000;

/** How much room each reader takes, looked up now and then. */
export class AccountSizes {
  private readonly known = new Map<string, { bytes: number; at: number }>();

  constructor(private readonly files: FileStore) {}

  async hasRoomFor(uid: string, size: number, most: number): Promise<boolean> {
    let known = this.known.get(uid);
    // What was deleted meanwhile counts only after a second look.
    if (!known || Date.now() - known.at > KNOWN_FOR_MS || known.bytes + size > most) {
      const entries = await this.files.listAll(folderOf(uid));
      known = { bytes: entries.reduce((sum, entry) => sum + entry.size, 0), at: Date.now() };
      this.known.set(uid, known);
    }
    if (known.bytes + size > most) return false;
    known.bytes += size;
    return true;
  }
}
