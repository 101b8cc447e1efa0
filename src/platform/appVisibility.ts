export const isAppVisible = (): boolean => document.visibilityState === "visible";

/**
 * Tells whenever the reader leaves the app and comes back. Only the page's visibility counts: a window that
 * has lost the focus is still read. What must not be lost is written when the app is hidden, for it may be
 * ended then without another word.
 */
export function listenVisibility(listener: (isVisible: boolean) => void): () => void {
  const tell = () => listener(isAppVisible());
  document.addEventListener("visibilitychange", tell);
  return () => document.removeEventListener("visibilitychange", tell);
}
