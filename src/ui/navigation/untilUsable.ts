/**
 * Resolves once an element can have the focus. The page below a message takes it only some time after the reader has closed the
 * message, and then gives it to what had it before, unless something on it has the focus by then.
 */
export function untilUsable(element: Element): Promise<void> {
  const page = element.closest("[inert]");
  return new Promise((resolve) => {
    if (!page) return resolve();
    const observer = new MutationObserver(() => {
      observer.disconnect();
      resolve();
    });
    observer.observe(page, { attributeFilter: ["inert"] });
  });
}
