import { afterEach, expect, test, vi } from "vitest";
import { FileStore } from "@/platform/FileStore";
import { register, resetLocator } from "@/platform/locator";
import { knownPictureUrl } from "@/platform/pictureUrls";
import { memoryFiles } from "@/platform/testing/memoryFiles";
import { loadPicture } from "./loadPicture";

// Only a browser can do it.
vi.mock("@/platform/shrinkPicture", () => ({ shrinkPicture: async (picture: Blob) => picture }));

afterEach(() => {
  resetLocator();
  vi.unstubAllGlobals();
});

test("a stored picture is found from the documents folder on, and nowhere outside", async () => {
  const files = memoryFiles();
  register(FileStore, () => files);
  await files.write("/documents/verolind_data/images/books/1.jpg", "picture");

  const path = "verolind_data/images/books/1.jpg";
  expect(knownPictureUrl(path)).toBeUndefined();
  const url = await loadPicture(path);
  expect(knownPictureUrl(path)).toBe(url);
  for (const wrong of [
    "",
    "verolind_data/images/books/2.jpg",
    "../documents/verolind_data/images/books/1.jpg",
  ]) {
    await expect(loadPicture(wrong)).rejects.toThrow();
  }
});

test("a link is fetched through our server, also with a blank before it", async () => {
  const fetched = vi.fn(async () => new Response("picture", { headers: { "Content-Type": "image/jpeg" } }));
  vi.stubGlobal("fetch", fetched);
  await loadPicture(" https://covers.example/1.jpg");
  expect(fetched).toHaveBeenCalledWith(
    "/picture?url=https%3A%2F%2Fcovers.example%2F1.jpg",
    expect.anything(),
  );
});
