const OPENED_WITHIN = 1500;

/**
 * Begins a mail in the reader's mail program. Answers whether one came up: a browser doesn't say so, but the page is
 * left when it does.
 */
export function composeMail(address: string, subject: string): Promise<boolean> {
  const link = document.createElement("a");
  link.href = `mailto:${address}?subject=${encodeURIComponent(subject)}`;
  link.click();
  return new Promise((resolve) => {
    const end = (isOpened: boolean) => {
      clearTimeout(waiting);
      window.removeEventListener("blur", onLeave);
      document.removeEventListener("visibilitychange", onLeave);
      resolve(isOpened);
    };
    const onLeave = () => end(true);
    const waiting = setTimeout(() => end(false), OPENED_WITHIN);
    window.addEventListener("blur", onLeave);
    document.addEventListener("visibilitychange", onLeave);
  });
}
