import { CollectionModel } from "@/model/CollectionModel";
import { locate } from "@/state/locator";
import { CollectionRepo } from "@/storage/groups/CollectionRepo";
import { TagRepo } from "@/storage/names/NameRepo";
import { translate } from "@/text/texts";

const silent = { notify: false };

/** Storing a record again brings it into its present form. */
export async function upgradeTags(): Promise<void> {
  const tags = locate(TagRepo);
  for (const tag of await tags.find()) await tags.update(tag, silent);
}

/** Every reader begins with a collection of favourites. */
export async function upgradeCollections(): Promise<void> {
  const collections = locate(CollectionRepo);
  await collections.add(new CollectionModel(translate("collection.predefined.favorite")), silent);
  await collections.putAll(await collections.find(), silent);
}
