import { locate } from "@/platform/locator";
import {
  AuthorRepo,
  IllustratorRepo,
  NarratorRepo,
  PublisherRepo,
  TranslatorRepo,
} from "@/storage/names/NameRepo";
import {
  RebuildCreatorsUseCase,
  RebuildNamesUseCase,
  RebuildPublishersUseCase,
} from "@/storage/names/rebuildNames";
import { PreferencesRepo } from "@/storage/PreferencesRepo";

const silent = { notify: false };

/**
 * The lists of names come from the books. They are made anew when they are missing, and every week: an app that is ended
 * just after a book was saved leaves them behind.
 */
export async function rebuildNameLists(): Promise<void> {
  const nextReset = (await locate(PreferencesRepo).getInt("next_reset_tags_ts")) ?? 0;
  if (nextReset < Date.now()) return locate(RebuildNamesUseCase).call(silent);

  const creators = [AuthorRepo, TranslatorRepo, IllustratorRepo, NarratorRepo].map(locate);
  const counts = await Promise.all(creators.map((list) => list.count()));
  if (counts.every((count) => count === 0)) await locate(RebuildCreatorsUseCase).call(silent);
  if ((await locate(PublisherRepo).count()) === 0) await locate(RebuildPublishersUseCase).call(silent);
}
