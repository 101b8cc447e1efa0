import { DiskFullError } from "./database";

/** Fails when the browser will hardly give the app so many bytes more: better now than in the middle of the work. */
export async function checkRoom(bytes: number): Promise<void> {
  const { quota = Number.POSITIVE_INFINITY, usage = 0 } =
    (await globalThis.navigator?.storage?.estimate?.()) ?? {};
  if (bytes > quota - usage) throw new DiskFullError(`${bytes} bytes are needed, ${quota - usage} are left`);
}
