import { locate } from "@/platform/locator";
import { AppEventBus, ReadSessionEventBus } from "@/state/eventBuses";
import { StreakBloc, type StreakChange } from "@/stats/streak/StreakBloc";
import { pushPage } from "@/ui/navigation/navigator";
import { routeStack } from "@/ui/navigation/RouteStack";

const isMainPageOnTop = () => routeStack.top?.settings.name === "main";

/** There is one celebration at most: a later one takes the place of one that waits. */
let stopWaiting = () => {};

/**
 * Shows how far the streak has come. Who has only begun a book is about to read it: for him it waits until he is back on
 * the main page, or has saved a session.
 */
export async function celebrateStreak(change: StreakChange): Promise<void> {
  stopWaiting();
  if (change.hasRead || isMainPageOnTop()) return void (await pushPage("current_streak", change));
  const celebrate = async () => {
    stopWaiting();
    // It may have been begun by mistake, and taken back.
    if (await locate(StreakBloc).stillHolds(change))
      locate(AppEventBus).send({ type: "streakChanged", ...change, hasRead: true });
  };
  const stops = [
    routeStack.subscribe(() => isMainPageOnTop() && void celebrate()),
    locate(ReadSessionEventBus).listen(celebrate),
  ];
  stopWaiting = () => {
    for (const stop of stops) stop();
  };
}
