const LOOK_EVERY_MS = 500;

/**
 * Opens a page of our server that leads through another service, in a window of its own. Call it within the reader's tap,
 * before anything is waited for. Answers whether all was done there; `false` also when he closes the window.
 */
export function askInWindow(address: string): Promise<boolean> {
  const answers = new BroadcastChannel("verolind-window");
  const opened = window.open(address, "_blank", "popup,width=480,height=640");
  // Where windows are blocked, the app goes there itself, and comes back with its next start.
  if (!opened) location.assign(address);
  return new Promise((resolve) => {
    const end = (isDone: boolean) => {
      clearInterval(watch);
      answers.close();
      resolve(isDone);
    };
    answers.onmessage = ({ data }) => end(data === "done");
    const watch = setInterval(() => {
      // Its last words may still be on their way.
      if (opened?.closed) setTimeout(() => end(false), LOOK_EVERY_MS);
    }, LOOK_EVERY_MS);
  });
}
