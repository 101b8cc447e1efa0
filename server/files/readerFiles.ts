export const folderOf = (uid: string) => `users/${uid}`;

const PICTURES = /^verolind_data\/images\/(books|notes)\/[^/]+$/;
const PROFILE = /^profile_image\.[^/]*$/;
const ARCHIVES = /^(db|backup)\/[^/]+$/;

/** What kind of file a reader may keep under a path; null where he may keep none. */
export function kindOfFile(path: string): "picture" | "archive" | null {
  if (/\p{Cc}|\\/u.test(path)) return null;
  if (path.split("/").some((part) => [".", "..", ""].includes(part) || Buffer.byteLength(part) > 255))
    return null;
  if (PICTURES.test(path) || PROFILE.test(path)) return "picture";
  return ARCHIVES.test(path) ? "archive" : null;
}
