import { locate } from "@/platform/locator";
import { BookEventStreamSwitch } from "@/storage/books/BookEventStreamSwitch";
import { TouchBookGroupsUseCase } from "@/storage/books/TouchBookGroupsUseCase";
import type { MainDatabase } from "@/storage/databases";
import { DeleteCollectionUseCase } from "@/storage/groups/collectionUseCases";
import { DeleteSeriesUseCase } from "@/storage/groups/seriesUseCases";
import { TagRepo } from "@/storage/names/NameRepo";
import { TagDeltaHandler } from "@/storage/names/TagDeltaHandler";
import { RemoveTagUseCase, RenameTagUseCase } from "@/storage/names/tagUseCases";
import { DeltaRepo } from "@/storage/sync/DeltaRepo";
import { syncedRepos } from "@/storage/syncedRepos";
import { DeltaApplier } from "./DeltaApplier";

/** Applies changes to a database that is not in use. Nobody hears of it. */
export function applierOn(main: MainDatabase): DeltaApplier {
  const repos = syncedRepos(main);
  const { book, collection, series } = repos;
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
