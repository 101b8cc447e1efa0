import { FileCloud } from "@/cloud/FileCloud";
import { documentsPath, FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logDebug, logError } from "@/platform/log";
import { fileBaseName } from "@/text/fileBaseName";
import { BookRepo } from "../books/BookRepo";
import { NoteRepo } from "../notes/NoteRepo";
import { PreferencesRepo } from "../PreferencesRepo";
import { UserRepo } from "../single/UserRepo";
import { DeltaRepo } from "../sync/DeltaRepo";
import { InitialSyncResultRepo } from "../sync/InitialSyncResultRepo";
import { imagesFolder } from "./places";
import { whileCopiesRest } from "./whileCopiesRest";

const DAY_MS = 24 * 60 * 60 * 1000;
const INTERVAL_MS = 30 * DAY_MS;

interface ImageKind {
  folder: "books" | "notes";
  /** Holds the time of the last run. */
  preference: string;
  /** The names of all pictures that stored records show. */
  shown(): Promise<string[]>;
}

const bookImages: ImageKind = {
  folder: "books",
  preference: "delete_dangling_book_images_ts",
  shown: async () => (await locate(BookRepo).readFields(["image"])).map(({ fields }) => String(fields.image)),
};

const noteImages: ImageKind = {
  folder: "notes",
  preference: "delete_dangling_note_images_ts",
  shown: async () =>
    (await locate(NoteRepo).readFields(["images"])).flatMap(({ fields }) =>
      [fields.images ?? []].flat().map(String),
    ),
};

/** As the records name them. */
export async function shownImages(): Promise<string[]> {
  return [...(await bookImages.shown()), ...(await noteImages.shown())];
}

/**
 * Removes pictures that belong to nothing: an app that is ended between the picture and its record leaves one behind. Once in
 * 30 days, or whenever it is forced.
 */
export async function deleteDanglingImages({ force = false } = {}): Promise<void> {
  const preferences = locate(PreferencesRepo);
  for (const kind of [bookImages, noteImages]) {
    const last = (await preferences.getInt(kind.preference)) ?? 0;
    if (!force && Date.now() - last < INTERVAL_MS) continue;
    await whileCopiesRest(() => deleteUnused(kind));
    await preferences.setInt(kind.preference, Date.now());
  }
}

async function deleteUnused({ folder, shown }: ImageKind): Promise<void> {
  const files = locate(FileStore);
  const found = await files.filesIn(`${imagesFolder}/${folder}`);
  // A new one may be about to get its record.
  const settled = found.filter(({ changedAt }) => changedAt < Date.now() - DAY_MS);
  if (settled.length === 0) return;
  const used = new Set([...(await shown()), ...(await locate(DeltaRepo).imagePaths())].map(fileBaseName));
  // What the reader was writing when the app was ended lies among the preferences.
  const unsaved = JSON.stringify(await locate(PreferencesRepo).getAll());
  const deleted: string[] = [];
  for (const { path } of settled) {
    const name = fileBaseName(path);
    if (used.has(name) || unsaved.includes(name)) continue;
    logDebug(`delete dangling ${folder === "notes" ? "note" : "book"} image => ${path}`);
    await files.remove(path);
    deleted.push(path.slice(documentsPath.length + 1));
  }
  await deleteFromCloud(deleted);
}

/** The account may have them, too. Without a network they stay there, where they only take room. */
async function deleteFromCloud(paths: readonly string[]): Promise<void> {
  if (paths.length === 0 || !(await locate(UserRepo).getUid())) return;
  // Until these data are those of the account, it needs the pictures of its own.
  if (await locate(InitialSyncResultRepo).isPending()) return;
  try {
    for (const path of paths) await locate(FileCloud).delete(path);
  } catch (error) {
    logError("Unused pictures are still in the account", error);
  }
}
