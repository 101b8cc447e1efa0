import type { BrowserContext } from "playwright-core";

/**
 * A list that gets each notification as soon as it is shown, with its title and text. Chromium tells of them: asked again and
 * again which ones there are, it forgets one that comes just then.
 */
export async function followNotifications(browser: BrowserContext): Promise<string[]> {
  const shown: string[] = [];
  // The browser's first page stays open.
  const devtools = await browser.newCDPSession(browser.pages()[0]!);
  devtools.on("BackgroundService.backgroundServiceEventReceived", ({ backgroundServiceEvent: event }) => {
    if (event.eventName !== "Notification displayed") return;
    const { Title, Body } = Object.fromEntries(event.eventMetadata.map(({ key, value }) => [key, value]));
    shown.push(Body ? `${Title}: ${Body}` : Title!);
  });
  const service = "notifications";
  await devtools.send("BackgroundService.startObserving", { service });
  await devtools.send("BackgroundService.setRecording", { shouldRecord: true, service });
  return shown;
}
