import { checkRoom } from "@/platform/checkRoom";
import { DiskFullError } from "@/platform/database";
import { FileStore, storedPath } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { uniqueFileName } from "@/platform/uniqueFileName";
import { crc32 } from "@/storage/copies/archive/crc32";
import type { ZipEntry } from "@/storage/copies/archive/readZip";
import { forEachAtOnce } from "@/storage/copies/forEachAtOnce";

const AT_ONCE = 24;
const MOST_BYTES = 50 * 2 ** 20;

/**
 * Puts the covers that came with a table among the app's own, and answers where each of them lies. Until their books are
 * there, nobody shows them; those of books that stay away are tidied up like every picture that belongs to nothing.
 */
export async function takeCovers(
  pictures: readonly ZipEntry[],
  tellShare: (share: number) => void = () => {},
): Promise<Map<string, string>> {
  const covers = pictures.filter(({ name, size }) => /^books\/[^/]+$/.test(name) && size <= MOST_BYTES);
  await checkRoom(covers.reduce((sum, { size }) => sum + size, 0));
  const paths = new Map<string, string>();
  let done = 0;
  await forEachAtOnce(covers, AT_ONCE, async (cover) => {
    try {
      paths.set(cover.name, await takeCover(cover));
    } catch (error) {
      if (error instanceof DiskFullError) throw error;
      logError(`The cover ${cover.name} is left out`, error);
    }
    tellShare(++done / covers.length);
  });
  return paths;
}

async function takeCover({ name, read }: ZipEntry): Promise<string> {
  const files = locate(FileStore);
  const content = new Uint8Array(await new Response(await read()).arrayBuffer());
  const path = `verolind_data/images/${name}`;
  const present = (await files.exists(storedPath(path))) && (await files.read(storedPath(path)));
  // A table may come back to where it was made.
  if (present && crc32(new Uint8Array(await present.arrayBuffer())) === crc32(content)) return path;
  const free = present ? `verolind_data/images/books/${uniqueFileName("book", "jpg")}` : path;
  await files.write(storedPath(free), content);
  return free;
}
