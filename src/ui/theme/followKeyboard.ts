/**
 * Keeps `--keyboard` at the height of what the on-screen keyboard covers. Where the page itself becomes smaller,
 * that is nothing. Called once, when the app starts.
 */
export function followKeyboard(root: HTMLElement = document.documentElement): void {
  const seen = window.visualViewport;
  if (!seen) return;
  const update = () => {
    const isZoomed = seen.scale > 1.01;
    const covered = isZoomed ? 0 : Math.max(0, Math.round(window.innerHeight - seen.height));
    root.style.setProperty("--keyboard", `${covered}px`);
  };
  seen.addEventListener("resize", update);
  update();
}
