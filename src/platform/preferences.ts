import type { DatabaseFiles } from "./database";

export type PreferenceValue = string | number | boolean;

/** Small values by key. Reads come from memory; a write is on disk before it answers. */
export interface Preferences {
  get(key: string): PreferenceValue | undefined;
  set(key: string, value: PreferenceValue): Promise<void>;
  remove(key: string): Promise<void>;
  keys(): string[];
}

/** In a database of its own: the main one is restored, and sent to other devices. */
const PATH = "preferences.db";

export async function openPreferences(databases: DatabaseFiles): Promise<Preferences> {
  const db = await databases.open(PATH);
  await db.write([
    { sql: "create table if not exists preferences (key text primary key, value text) without rowid" },
  ]);
  const readStored = async (where = "", params: string[] = []) =>
    (await db.query(`select key, value from preferences ${where}`, params)) as [string, string][];

  const values = new Map<string, PreferenceValue>();
  for (const [key, value] of await readStored()) values.set(key, JSON.parse(value));

  /** Reads see a value at once; a value that couldn't be written gives way to what is stored. */
  async function store(key: string, sql: string, params: string[]): Promise<void> {
    try {
      await db.write([{ sql, params }]);
    } catch (error) {
      const [stored] = await readStored("where key = ?", [key]);
      if (stored) values.set(key, JSON.parse(stored[1]));
      else values.delete(key);
      throw error;
    }
  }

  return {
    get: (key) => values.get(key),
    set(key, value) {
      values.set(key, value);
      return store(key, "replace into preferences values (?, ?)", [key, JSON.stringify(value)]);
    },
    remove(key) {
      if (!values.delete(key)) return Promise.resolve();
      return store(key, "delete from preferences where key = ?", [key]);
    },
    keys: () => [...values.keys()],
  };
}
