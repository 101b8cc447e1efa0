import { forEachAtOnce } from "../forEachAtOnce";
import { crc32 } from "./crc32";

export interface ArchivedFile {
  /** With the folders that it lies in. */
  name: string;
  content: Blob | Uint8Array<ArrayBuffer>;
}

const sizeOf = ({ content }: ArchivedFile) => (content instanceof Blob ? content.size : content.length);
const bytesOf = async ({ content }: ArchivedFile) =>
  content instanceof Blob ? new Uint8Array(await content.arrayBuffer()) : content;

const READ_AT_ONCE = 8;
const MOST_IN_4_BYTES = 0xffffffff;
const MOST_IN_2_BYTES = 0xffff;
const UTF8_NAMES = 0x800;
/** Of the format: 4.5 brought archives of more than 4 GB or 65,535 files. */
const VERSION = 45;

/**
 * Makes an archive that holds the files as they are. It is a list of parts, which are read when the archive is saved or
 * sent: no second copy of all pictures lies on the disk. Until then none of the files may change.
 */
export async function writeZip(
  files: readonly ArchivedFile[],
  tellShare: (share: number) => void = () => {},
): Promise<Blob> {
  const sums = new Map<ArchivedFile, number>();
  await forEachAtOnce(files, READ_AT_ONCE, async (file) => {
    sums.set(file, crc32(await bytesOf(file)));
    tellShare(sums.size / files.length);
  });

  const parts: BlobPart[] = [];
  const directory: BlobPart[] = [];
  let offset = 0;
  for (const file of files) {
    const name = new TextEncoder().encode(file.name);
    const about = aboutFile(sums.get(file)!, sizeOf(file), name.length);
    parts.push(pack([4, 0x04034b50], [2, VERSION], ...about, [2, 0]), name, file.content);
    directory.push(...directoryEntry(about, name, offset));
    offset += 30 + name.length + sizeOf(file);
  }
  const entries = new Blob(directory);
  return new Blob([...parts, entries, archiveEnd(files.length, entries.size, offset)]);
}

type Field = [bytes: 2 | 4 | 8, value: number];

/** What stands both before the file and in the directory. */
function aboutFile(sum: number, size: number, nameLength: number): Field[] {
  const now = new Date();
  const time = (now.getHours() << 11) | (now.getMinutes() << 5) | (now.getSeconds() >> 1);
  const day = ((now.getFullYear() - 1980) << 9) | ((now.getMonth() + 1) << 5) | now.getDate();
  return [
    [2, UTF8_NAMES],
    [2, 0],
    [2, time],
    [2, day],
    [4, sum],
    [4, size],
    [4, size],
    [2, nameLength],
  ];
}

function directoryEntry(about: Field[], name: Uint8Array<ArrayBuffer>, offset: number): BlobPart[] {
  const isFarOff = offset >= MOST_IN_4_BYTES;
  const farOff = isFarOff ? pack([2, 1], [2, 8], [8, offset]) : pack();
  const start: Field[] = [
    [4, 0x02014b50],
    [2, VERSION],
    [2, VERSION],
  ];
  const noComment: Field[] = [
    [2, 0],
    [2, 0],
    [2, 0],
    [4, 0],
  ];
  const place: Field = [4, isFarOff ? MOST_IN_4_BYTES : offset];
  return [pack(...start, ...about, [2, farOff.length], ...noComment, place), name, farOff];
}

function archiveEnd(count: number, size: number, offset: number): Blob {
  const isLarge = count >= MOST_IN_2_BYTES || offset + size >= MOST_IN_4_BYTES;
  const shownCount = Math.min(count, MOST_IN_2_BYTES);
  const end = pack(
    [4, 0x06054b50],
    [2, 0],
    [2, 0],
    [2, shownCount],
    [2, shownCount],
    [4, Math.min(size, MOST_IN_4_BYTES)],
    [4, Math.min(offset, MOST_IN_4_BYTES)],
    [2, 0],
  );
  if (!isLarge) return new Blob([end]);
  const largeEnd = pack(
    [4, 0x06064b50],
    [8, 44],
    [2, VERSION],
    [2, VERSION],
    [4, 0],
    [4, 0],
    [8, count],
    [8, count],
    [8, size],
    [8, offset],
  );
  return new Blob([largeEnd, pack([4, 0x07064b50], [4, 0], [8, offset + size], [4, 1]), end]);
}

/** Numbers one after the other, each with its lowest byte first. */
function pack(...fields: Field[]): Uint8Array<ArrayBuffer> {
  const bytes = new DataView(new ArrayBuffer(fields.reduce((length, [size]) => length + size, 0)));
  let at = 0;
  for (const [size, value] of fields) {
    if (size === 8) bytes.setBigUint64(at, BigInt(value), true);
    else if (size === 4) bytes.setUint32(at, value, true);
    else bytes.setUint16(at, value, true);
    at += size;
  }
  return new Uint8Array(bytes.buffer);
}
