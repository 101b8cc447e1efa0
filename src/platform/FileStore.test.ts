import { expect, test } from "vitest";
import { DiskFullError } from "./database";
import { documentsPath, temporaryPath } from "./FileStore";
import { memoryFiles } from "./testing/memoryFiles";

const images = `${documentsPath}/verolind_data/images`;

const pathsOf = (files: { path: string }[]) => files.map((file) => file.path);

test("files are written with their folders, copied, moved, listed and removed", async () => {
  const files = memoryFiles();
  await files.write(`${images}/notes/a.jpg`, "a");
  await files.write(`${images}/b.jpg`, new Blob(["b", "b"]));
  await files.copy(`${images}/b.jpg`, `${images}/notes/a.jpg`);
  expect(await (await files.read(`${images}/notes/a.jpg`)).text()).toBe("bb");
  expect(await files.filesIn(images)).toEqual([
    { path: `${images}/b.jpg`, size: 2, changedAt: expect.any(Number) },
  ]);
  expect(pathsOf(await files.filesBelow(documentsPath))).toEqual([
    `${images}/b.jpg`,
    `${images}/notes/a.jpg`,
  ]);

  await files.write(`${temporaryPath}/images/notes/a.jpg`, "restored");
  await files.move(`${temporaryPath}/images`, images);
  expect(await (await files.read(`${images}/notes/a.jpg`)).text()).toBe("restored");
  expect(await files.filesBelow(temporaryPath)).toEqual([]);

  await files.remove(images);
  expect(await files.exists(`${images}/b.jpg`)).toBe(false);
  await files.remove(images);
  await expect(files.read(`${images}/b.jpg`)).rejects.toThrow("no file");
});

test("a write that breaks off leaves the old file", async () => {
  const files = memoryFiles();
  await files.write(`${images}/a.jpg`, "old");
  const broken = new ReadableStream({
    start: (stream) => stream.enqueue(new Uint8Array(9)),
    pull: (stream) => stream.error(new Error("network")),
  });
  await expect(files.write(`${images}/a.jpg`, broken)).rejects.toThrow("network");
  expect(await (await files.read(`${images}/a.jpg`)).text()).toBe("old");
});

test("a full disk is told as such, and files are written again once it has room", async () => {
  let isFull = true;
  const files = memoryFiles(() => {
    if (isFull) throw new DOMException("full", "QuotaExceededError");
  });
  await expect(files.write(`${images}/a.jpg`, "a")).rejects.toThrow(DiskFullError);
  isFull = false;
  await files.write(`${images}/a.jpg`, "a");
  expect(await files.exists(`${images}/a.jpg`)).toBe(true);
});

test("no path leads outside the app's folders", async () => {
  const files = memoryFiles();
  for (const path of [
    `${images}/../../../databases/x`,
    "/databases/x",
    "databases",
    "",
    "/",
    `${images}/..\\x`,
  ]) {
    await expect(files.write(path, "x"), path).rejects.toThrow("Not a path");
    await expect(files.remove(path), path).rejects.toThrow("Not a path");
  }
  await expect(files.write(documentsPath, "x")).rejects.toThrow("is a folder");
  await files.write(`${images}/a.jpg`, "a");
  await expect(files.move(documentsPath, images)).rejects.toThrow("into itself");
});
