const NAME = "spare-room";
const SIZE = 20 * 1024 * 1024;
const PIECE = 1024 * 1024;

/**
 * Keeps a file that only takes up room. On a full disk even deleting needs some, for the log:
 * giving this file up lets the reader tidy up.
 */
export async function keepSpareRoom(): Promise<void> {
  const file = await openFile();
  if (!file) return;
  try {
    if (file.getSize() === SIZE) return;
    // Twice the size first: on a disk that is nearly full the last room is better left free.
    fill(file, 2 * SIZE);
    file.truncate(SIZE);
  } catch {
    file.truncate(0);
  } finally {
    file.close();
  }
}

/** Gives the room free for deleting. */
export async function freeSpareRoom(): Promise<void> {
  const file = await openFile();
  file?.truncate(0);
  file?.close();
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

/** In one go: a write of the reader must not meet the disk while it is filled for the test. */
function fill(file: FileSystemSyncAccessHandle, size: number): void {
  const piece = new Uint8Array(PIECE);
  for (let at = 0; at < size; at += PIECE) {
    // Noise, since some disks pack zeros to nothing.
    for (let i = 0; i < PIECE; i += 65536) crypto.getRandomValues(piece.subarray(i, i + 65536));
    if (file.write(piece, { at }) !== PIECE) throw new Error("The disk is full");
  }
}
