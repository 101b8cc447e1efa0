import { logError } from "@/platform/log";
import { engineOfTexts } from "@/text/texts";
import { noteFontFiles } from "./noteFontFiles";

const loading = new Map<string, Promise<unknown>>();

/** The CSS font family of a note font. Until its files are there, and for letters that it lacks, the app's own font stands in. */
export function noteFontFamily(key: string): string {
  const { families } = noteFontFiles(key, engineOfTexts.language);
  return [...families.map((family) => `"${family}"`), "var(--font)"].join(", ");
}

/** Makes a font known to the page, which then fetches the pieces that its texts need. */
export async function loadNoteFont(key: string): Promise<void> {
  const files = noteFontFiles(key, engineOfTexts.language);
  const name = files.families.join();
  const load = loading.get(name) ?? files.load();
  loading.set(name, load);
  try {
    await load;
  } catch (error) {
    // Without a network; the next text tries again.
    loading.delete(name);
    logError(`The font "${name}" can't be loaded`, error);
  }
}

/** Fetches all of a font, so that it is there for every text, also without a network. */
export async function keepNoteFont(key: string): Promise<void> {
  await loadNoteFont(key);
  const { families } = noteFontFiles(key, engineOfTexts.language);
  const faces = [...document.fonts].filter(({ family }) => families.includes(family.replace(/["']/g, "")));
  await Promise.allSettled(faces.map((face) => face.load()));
}
