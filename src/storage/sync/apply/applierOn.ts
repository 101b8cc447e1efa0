/*
 * Puts a `DeltaApplier` together by hand around a given database, instead of locating one that
 * works on the live data. The repositories are made once and shared by the applier and its use
 * cases, so all of them work on that same database. `DeltaRepo` alone is located.
 */
import { locate } from "@/platform/locator";
import { BookEventStreamSwitch } from "../../books/BookEventStreamSwitch";
import { TouchBookGroupsUseCase } from "../../books/TouchBookGroupsUseCase";
import type { MainDatabase } from "../../databases";
import { DeleteCollectionUseCase } from "../../groups/collectionUseCases";
import { DeleteSeriesUseCase } from "../../groups/seriesUseCases";
import { TagRepo } from "../../names/NameRepo";
import { TagDeltaHandler } from "../../names/TagDeltaHandler";
import { RemoveTagUseCase, RenameTagUseCase } from "../../names/tagUseCases";
import { syncedRepos } from "../../syncedRepos";
import { DeltaRepo } from "../DeltaRepo";
import { DeltaApplier } from "./DeltaApplier";

/** Applies changes to a database that is not in use. Nobody hears of it. */
export function applierOn(main: MainDatabase): DeltaApplier {
  const repos = syncedRepos(main);
  const { book, collection, series } = repos;
  // Made here and handed to the two tag use cases alone, so no listener of the app hangs on it.
  const [tags, events] = [new TagRepo(main), new BookEventStreamSwitch()];
  return new DeltaApplier(
    main,
    repos,
    locate(DeltaRepo),
    new TagDeltaHandler(new RenameTagUseCase(book, tags, events), new RemoveTagUseCase(book, tags, events)),
    new DeleteCollectionUseCase(collection, book),
    new DeleteSeriesUseCase(series, book),
    new TouchBookGroupsUseCase(collection, series),
  );
}
