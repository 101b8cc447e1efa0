import { type FileEntry, type Reader, ZipReader } from "@zip.js/zip.js/lib/zip-core-reader.js";

export interface ZipEntry {
  name: string;
  /** Of its content, as the archive has it. More than that is never read. */
  size: number;
  /** Fails at the latest at its end when the content is not what was packed. */
  read(): ReadableStream<Uint8Array<ArrayBuffer>>;
}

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
    .map((entry) => ({ name: entry.filename, size: entry.uncompressedSize, read: () => unpack(entry) }));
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
