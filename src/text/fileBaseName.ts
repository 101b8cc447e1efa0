/** What follows the last "/" of a path. */
export function fileBaseName(path: string): string {
  return path.slice(path.lastIndexOf("/") + 1);
}
