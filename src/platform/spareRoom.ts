const NAME = "spare-room";
const SIZE = 20 * 1024 * 1024;
const PIECE = 1024 * 1024;

/**
 * Keeps a file that only takes up room. On a full disk even deleting needs some, for the log: with this one, the reader
 * can always tidy up.
 */
export async function keepSpareRoom(): Promise<void> {
  const file = await openFile();
  if (!file) return;
  const size = file.getSize();
  // Of the last room on a disk, half is left free.
  if (size < SIZE) file.truncate(Math.max(size, fill(file, 2 * SIZE) / 2));
  file.close();
}

/** Gives the room free for a deletion, and takes it again. */
export async function withSpareRoom<R>(deletion: () => R): Promise<R> {
  const file = await openFile();
  if (!file) return deletion();
  const size = file.getSize();
  file.truncate(0);
  try {
    return deletion();
  } finally {
    // What follows from the deletion needs a little, too.
    const room = fill(file, size + PIECE) - PIECE;
    file.truncate(Math.max(room, 0));
    file.close();
  }
}

/** Nothing when it can't be opened, as while another tab is at it. */
async function openFile(): Promise<FileSystemSyncAccessHandle | undefined> {
  try {
    const root = await navigator.storage.getDirectory();
    const handle = await root.getFileHandle(NAME, { create: true });
    return await handle.createSyncAccessHandle();
  } catch {
    return undefined;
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
