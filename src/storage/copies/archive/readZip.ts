import { type FileEntry, type Reader, ZipReader } from "@zip.js/zip.js/lib/zip-core-reader.js";
import { crc32 } from "./crc32";

export interface ZipEntry {
  name: string;
  /** Of its content, as the archive has it. More than that is never read. */
  size: number;
  /** Fails, a stream at the latest at its end, when the content is not what was packed. */
  read(): Promise<ArrayBuffer | ReadableStream<Uint8Array<ArrayBuffer>>>;
}

const STORED = 0;
const MOST_AT_ONCE = 50 * 1024 * 1024;

/**
 * The files in an archive from outside. One that is cut off, that has two files of one name or a name that leads elsewhere is
 * refused as a whole.
 */
export async function readZip(archive: Blob): Promise<ZipEntry[]> {
  // Our content policy allows no workers from elsewhere.
  const reader = new ZipReader(readerOf(archive), {
    useWebWorkers: false,
    checkSignature: true,
    strictness: "strict",
  });
  const entries = await reader.getEntries();
  return entries
    .filter((entry) => !entry.directory)
    .map((entry) => {
      const { filename: name, uncompressedSize: size, compressionMethod, encrypted } = entry;
      // Our own archives hold thousands of pictures as they are: these need no stream.
      const isPlain = compressionMethod === STORED && !encrypted && size <= MOST_AT_ONCE;
      return { name, size, read: async () => (isPlain ? cutOut(archive, entry) : unpack(entry)) };
    });
}

/** As much of the library's own reader as it asks for. */
function readerOf(archive: Blob): Reader<Blob> {
  const part = (from: number, size: number) => archive.slice(from, from + size);
  return {
    size: archive.size,
    readUint8Array: async (from: number, size: number) =>
      new Uint8Array(await part(from, size).arrayBuffer()),
    createReadable: ({ offset = 0, size = archive.size - offset } = {}) => part(offset, size).stream(),
  } as Reader<Blob>;
}

async function cutOut(archive: Blob, entry: FileEntry): Promise<ArrayBuffer> {
  const { offset, compressedSize, signature, filename } = entry;
  const header = new DataView(await archive.slice(offset, offset + 30).arrayBuffer());
  const start = offset + 30 + header.getUint16(26, true) + header.getUint16(28, true);
  const content = await archive.slice(start, start + compressedSize).arrayBuffer();
  if (crc32(new Uint8Array(content)) !== signature) throw new Error(`${filename} is damaged`);
  return content;
}

function unpack(entry: FileEntry): ReadableStream<Uint8Array<ArrayBuffer>> {
  let content: ReadableStreamDefaultReader<Uint8Array<ArrayBuffer>> | undefined;
  let size = 0;
  return new ReadableStream(
    {
      async pull(stream) {
        // Not before: a file that nobody reads would hold up the others.
        content ??= startUnpacking(entry);
        const { value, done } = await content.read();
        if (done) return stream.close();
        size += value.length;
        if (size > entry.uncompressedSize) throw new RangeError(`${entry.filename} is larger than it says`);
        stream.enqueue(value);
      },
      cancel: (reason) => content?.cancel(reason),
    },
    { highWaterMark: 0 },
  );
}

function startUnpacking(entry: FileEntry): ReadableStreamDefaultReader<Uint8Array<ArrayBuffer>> {
  const { readable, writable } = new TransformStream<Uint8Array<ArrayBuffer>, Uint8Array<ArrayBuffer>>();
  // Whoever reads hears of a failure.
  entry.getData(writable).catch((error) => writable.abort(error).catch(() => {}));
  return readable.getReader();
}
