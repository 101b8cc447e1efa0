const LOOK_EVERY_MS = 500;

/**
 * Opens a page of our server that leads through another service, in a window of its own. Call it within the reader's tap,
 * before anything is waited for. Answers with the last word of that window: "done", what went wrong, or "closed".
 */
export function askInWindow(address: string): Promise<string> {
  const answers = new BroadcastChannel("verolind-window");
  const opened = window.open(address, "_blank", "popup,width=480,height=640");
  // Where windows are blocked, the app goes there itself, and comes back with its next start.
  if (!opened) location.assign(address);
  return new Promise((resolve) => {
    const end = (word: string) => {
      clearInterval(watch);
      answers.close();
      resolve(word);
    };
    answers.onmessage = ({ data }) => end(String(data));
    const watch = setInterval(() => {
      // Its last words may still be on their way.
      if (opened?.closed) setTimeout(() => end("closed"), LOOK_EVERY_MS);
    }, LOOK_EVERY_MS);
  });
}
