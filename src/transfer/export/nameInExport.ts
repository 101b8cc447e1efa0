const IMAGES = "verolind_data/images/";

/** What a picture of the app's own is called among exported files; empty for every other path. */
export function nameInExport(path: string): string {
  return path.startsWith(IMAGES) ? path.slice(IMAGES.length) : "";
}
