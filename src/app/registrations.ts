import { AppTab } from "@/platform/AppTab";
import { register, registerAll } from "@/platform/locator";
import { openPreferences } from "@/platform/preferences";
import { CreatorBloc } from "@/state/CreatorBloc";
import { PublisherBloc } from "@/state/PublisherBloc";
import { TagBloc } from "@/state/TagBloc";
import { GoalWatcher } from "@/stats/goals/GoalWatcher";
import { StreakBloc } from "@/stats/streak/StreakBloc";
import { openStorage } from "@/storage/openStorage";

/** What only the start can provide. Everything else is made by `locate` when it is first asked for. */
export async function registerServices(tab: AppTab): Promise<void> {
  register(AppTab, () => tab);
  registerAll(openStorage(tab.databases.open, await openPreferences(tab.databases)));
}

/** These follow the books from the start on, whether a page asks for them or not. */
export const stateHolders = [TagBloc, CreatorBloc, PublisherBloc, StreakBloc, GoalWatcher];
