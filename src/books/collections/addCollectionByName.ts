/*
 * Asks for a name, stores a collection under it without the spaces around it, and answers with the
 * stored record, so that the caller can use its key at once. When no name was given, nothing is
 * stored and the answer is undefined.
 */
import { CollectionModel } from "@/model/groups/CollectionModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { AddCollectionUseCase } from "@/storage/groups/collectionUseCases";
import { translate } from "@/text/texts";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import { checkName } from "@/ui/fields/checkName";
import { showTextInputSheet } from "@/ui/sheets/showTextInputSheet";

/** Asks for the name of a new collection and stores it. Two may have the same name. */
export async function addCollectionByName(): Promise<KeyedRecord<string, CollectionModel> | undefined> {
  const name = await showTextInputSheet({
    title: translate("collection.add.title"),
    label: translate("collection.inputName"),
    check: checkName(),
  });
  if (name === undefined) return undefined;
  let added: KeyedRecord<string, CollectionModel> | undefined;
  // The record is carried out through `added`, which stays undefined when the storing throws.
  await tellIfFailing(async () => {
    added = await locate(AddCollectionUseCase).call(new CollectionModel(name.trim()));
  });
  return added;
}
