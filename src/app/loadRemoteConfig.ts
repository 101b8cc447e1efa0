import { RemoteConfigService } from "@/cloud/RemoteConfigService";
import { type JsonMap, readInteger, readMap } from "@/model/JsonMap";
import { locate } from "@/platform/locator";
import { JsonPreference } from "@/storage/JsonPreference";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { isAppUpdateRequired } from "./appUpdate";

const SHORTEST_INTERVAL_MS = 12 * 60 * 60 * 1000;

interface Delivery {
  fetchedAt: number;
  values: JsonMap;
}

/** What the server has set for all apps, as it was last heard. It is asked for news meanwhile, twice a day at most. */
export async function loadRemoteConfig(): Promise<void> {
  const kept = new JsonPreference<Delivery>(locate(PreferencesRepo), "remote_config", {
    fromJson: (map) => ({ fetchedAt: readInteger(map, "fetched_at"), values: readMap(map, "values") }),
    toJson: ({ fetchedAt, values }) => ({ fetched_at: fetchedAt, values }),
  });
  const last = await kept.load();
  RemoteConfigService.activate(last?.values ?? {});
  const age = Date.now() - (last?.fetchedAt ?? 0);
  // A number that was set by mistake must not lock readers out for half a day.
  const mustWait = isAppUpdateRequired();
  if (!mustWait && age >= 0 && age < SHORTEST_INTERVAL_MS) return;
  const news = fetchNews(kept);
  if (mustWait) await news;
}

async function fetchNews(kept: JsonPreference<Delivery>): Promise<void> {
  try {
    const values = await RemoteConfigService.fetch();
    RemoteConfigService.activate(values);
    await kept.save({ fetchedAt: Date.now(), values });
  } catch (error) {
    console.debug("The settings of the server are as they were:", error);
  }
}
