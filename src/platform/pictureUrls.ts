const MOST_KEPT = 300;

/** By path or link, the longest unused first. */
const urls = new Map<string, string>();

/** The address under which a picture that was shown lately can be shown again at once. */
export function knownPictureUrl(path: string): string | undefined {
  const url = urls.get(path);
  if (url) {
    urls.delete(path);
    urls.set(path, url);
  }
  return url;
}

export function makePictureUrl(path: string, content: Blob): string {
  const known = knownPictureUrl(path);
  if (known) return known;
  const url = URL.createObjectURL(content);
  urls.set(path, url);
  if (urls.size > MOST_KEPT) forgetPictureUrl(urls.keys().next().value!);
  return url;
}

/** For a picture that was removed or replaced. One that is being shown stays on the screen. */
export function forgetPictureUrl(path: string): void {
  const url = urls.get(path);
  if (url) URL.revokeObjectURL(url);
  urls.delete(path);
}

/** After a restore, other pictures lie under the same paths. */
export function forgetAllPictureUrls(): void {
  for (const path of [...urls.keys()]) forgetPictureUrl(path);
}
