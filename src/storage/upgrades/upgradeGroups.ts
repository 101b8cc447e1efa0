import { CollectionModel } from "@/model/groups/CollectionModel";
import { locate } from "@/platform/locator";
import { translate } from "@/text/texts";
import { CollectionRepo } from "../groups/CollectionRepo";
import { TagRepo } from "../names/NameRepo";

const silent = { notify: false, delta: null };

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
