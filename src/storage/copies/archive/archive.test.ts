import { ZipWriter } from "@zip.js/zip.js/lib/zip-core-writer.js";
import { expect, test } from "vitest";
import { readZip } from "./readZip";
import { type ArchivedFile, writeZip } from "./writeZip";

const file = (name: string, text: string): ArchivedFile => ({ name, content: new Blob([text]) });

async function textsIn(archive: Blob): Promise<Record<string, string>> {
  const entries = await readZip(archive);
  const texts = entries.map(async (entry) => [entry.name, await new Response(await entry.read()).text()]);
  return Object.fromEntries(await Promise.all(texts));
}

test("what is packed comes out again, under any name", async () => {
  const files = [
    file("new_verolind.db", "x".repeat(100_001)),
    file("images/책 표지.jpg", "é"),
    file("empty", ""),
  ];
  const shares: number[] = [];
  const archive = await writeZip(files, (share) => shares.push(share));
  expect(await textsIn(archive)).toEqual({
    "new_verolind.db": "x".repeat(100_001),
    "images/책 표지.jpg": "é",
    empty: "",
  });
  expect(shares).toEqual([1 / 3, 2 / 3, 1]);
});

test.each([
  ["a name that leads out", [file("images/../../settings", "x")]],
  ["a name from the root", [file("/etc/passwd", "x")]],
  ["a name of another system", [file("C:\\images\\1.jpg", "x")]],
  ["two files of one name", [file("images/1.jpg", "x"), file("images/1.jpg", "y")]],
])("an archive with %s is refused", async (_, files) => {
  await expect(readZip(await writeZip(files))).rejects.toThrow();
});

test("a cut or changed archive is noticed", async () => {
  const archive = await writeZip([file("1.txt", "the whole text"), file("2.txt", "another")]);
  await expect(readZip(archive.slice(0, archive.size - 40))).rejects.toThrow();
  await expect(readZip(new Blob(["no archive at all"]))).rejects.toThrow();
  const text = (await archive.text()).replace("whole", "wrong");
  await expect(textsIn(new Blob([text]))).rejects.toThrow();
});

test("a packed file is read, but not beyond the size that it tells", async () => {
  const { readable, writable } = new TransformStream();
  const writer = new ZipWriter(writable, { useWebWorkers: false });
  const written = writer.add("zeros", new Blob(["0".repeat(1_000_000)]).stream()).then(() => writer.close());
  const bytes = new Uint8Array(await new Response(readable).arrayBuffer());
  await written;
  expect(bytes.length).toBeLessThan(10_000);
  expect((await textsIn(new Blob([bytes]))).zeros).toHaveLength(1_000_000);

  // The size stands in front of the file, or behind it, and in the directory.
  const text = Buffer.from(bytes).toString("latin1");
  const lying = text.replaceAll("\x40\x42\x0f\x00", "\x0a\x00\x00\x00");
  expect(lying).not.toBe(text);
  const [entry] = await readZip(new Blob([Buffer.from(lying, "latin1")]));
  const read: Uint8Array[] = [];
  const keep = new WritableStream<Uint8Array>({ write: (piece) => void read.push(piece) });
  const content = (await entry!.read()) as ReadableStream<Uint8Array>;
  await expect(content.pipeTo(keep)).rejects.toThrow();
  expect(await new Blob(read as BlobPart[]).text()).toHaveLength(0);
});
