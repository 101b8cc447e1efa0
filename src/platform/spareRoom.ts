const NAME = "spare-room";
const SIZE = 20 * 1024 * 1024;
const PIECE = 1024 * 1024;

/** Stays open as long as this tab has the databases: on a full disk Firefox opens no file any more. */
let file: FileSystemSyncAccessHandle | undefined;

/** Nothing comes of it when another tab is at the file, or the disk is full already. */
export async function openSpareRoom(): Promise<void> {
  try {
    const root = await navigator.storage.getDirectory();
    const handle = await root.getFileHandle(NAME, { create: true });
    file ??= await handle.createSyncAccessHandle();
  } catch {
    // It is only a help.
  }
}

/**
 * Keeps a file that only takes up room. On a full disk even deleting needs some, for the log: with this one, the reader
 * can always tidy up.
 */
export async function keepSpareRoom(): Promise<void> {
  if (!file) await openSpareRoom();
  if (!file) return;
  const size = file.getSize();
  // Of the last room on a disk, half is left free.
  if (size < SIZE) file.truncate(Math.max(size, fill(file, 2 * SIZE) / 2));
}

/** Gives the room free for a deletion, and takes it again. */
export async function withSpareRoom<R>(deletion: () => R): Promise<R> {
  if (!file) await openSpareRoom();
  if (!file) return deletion();
  const size = file.getSize();
  file.truncate(0);
  try {
    return deletion();
  } finally {
    // What follows from the deletion needs a little, too.
    const room = fill(file, size + PIECE) - PIECE;
    file.truncate(Math.max(room, 0));
  }
}

export function closeSpareRoom(): void {
  file?.close();
  file = undefined;
}

/** Whether the browser has closed our files by itself, as an iPhone does with an app that is out of sight for long. */
export function areFilesClosed(): boolean {
  try {
    file?.getSize();
    return false;
  } catch {
    return true;
  }
}

/**
 * Makes the file as large as the disk allows, up to a size, and answers how large it is. In one go: a write of the reader
 * must not meet the disk while it is filled for the test.
 */
function fill(file: FileSystemSyncAccessHandle, size: number): number {
  const piece = new Uint8Array(PIECE);
  let at = 0;
  try {
    for (; at < size; at += PIECE) {
      // Noise, since some disks pack zeros to nothing.
      for (let i = 0; i < PIECE; i += 65536) crypto.getRandomValues(piece.subarray(i, i + 65536));
      if (file.write(piece, { at }) !== PIECE) break;
    }
  } catch {
    // The disk is full.
  }
  return at;
}
