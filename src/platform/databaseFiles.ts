import type { DatabaseEngine } from "./DatabaseEngine";
import type { DatabaseFiles, SqlDatabase } from "./database";
import { logError } from "./log";

export type EngineMethod =
  | ("open" | "query" | "write" | "writeMany" | "close")
  | ("paths" | "read" | "put" | "copy" | "attach" | "detach" | "remove");

/** Hands a request to the engine. Requests run in the order in which they were made. */
export type CallEngine = <M extends EngineMethod>(
  method: M,
  ...args: Parameters<DatabaseEngine[M]>
) => Promise<Awaited<ReturnType<DatabaseEngine[M]>>>;

/** The databases as the app sees them, wherever the engine runs. */
export function databaseFiles(call: CallEngine): DatabaseFiles {
  const handles = new Map<string, Promise<SqlDatabase>>();

  async function connect(path: string): Promise<SqlDatabase> {
    await call("open", path);
    let closing: Promise<void> | undefined;
    const whileOpen = async <T>(request: () => Promise<T>) => {
      if (closing) throw new Error(`The database ${path} is closed`);
      return request();
    };
    return {
      query: (sql, params) => whileOpen(() => call("query", path, sql, params)),
      write: (statements) => whileOpen(() => call("write", path, statements)),
      writeMany: (sql, paramSets) => whileOpen(() => call("writeMany", path, sql, paramSets)),
      close() {
        if (!closing) handles.delete(path);
        closing ??= call("close", path);
        return closing;
      },
    };
  }

  async function closeHandle(path: string): Promise<void> {
    await (await handles.get(path))?.close();
  }

  return {
    open(path) {
      const known = handles.get(path);
      if (known) return known;
      const handle = connect(path);
      handles.set(path, handle);
      handle.catch(() => handles.delete(path));
      return handle;
    },
    list: () => call("paths"),
    read: (path) => call("read", path),
    async put(path, content) {
      await closeHandle(path);
      await call("put", path, content);
    },
    copy: (from, to) => call("copy", from, to),
    async whileAttached(path, other, work) {
      await closeHandle(other);
      await call("attach", path, other);
      try {
        return await work();
      } finally {
        await call("detach", path).catch((error) => logError(`${other} is still attached`, error));
      }
    },
    async remove(path) {
      await closeHandle(path);
      await call("remove", path);
    },
  };
}
