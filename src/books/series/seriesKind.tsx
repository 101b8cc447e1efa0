/*
 * Gathers what sets series apart from other groups, so that the shared list, search and menu code
 * can work with them: storage classes, setting names, screens, and how to open, add and mark one.
 * The classes are passed as they are, not as instances.
 */
import type { SeriesModel } from "@/model/groups/SeriesModel";
import { SeriesWithBooksUseCase } from "@/storage/groups/GroupsWithBooksUseCase";
import { SeriesRepo } from "@/storage/groups/SeriesRepo";
import { DeleteSeriesUseCase, UpdateSeriesUseCase } from "@/storage/groups/seriesUseCases";
import { pushPage } from "@/ui/navigation/navigator";
import type { GroupKind } from "../groups/GroupKind";
import { addSeriesByName } from "./addSeriesByName";
import { SeriesStatusBadge } from "./SeriesStatusBadge";

export const seriesKind: GroupKind<SeriesModel> = {
  name: "series",
  renameText: "series.edit.name",
  repo: SeriesRepo,
  withBooks: SeriesWithBooksUseCase,
  update: UpdateSeriesUseCase,
  delete: DeleteSeriesUseCase,
  sortSetting: "seriesSortType",
  bookSortSetting: "booksOnSeriesSortType",
  options: { title: "series.setting.title", layout: "booksOnSeriesLayout" },
  listPage: "series_list",
  searchPage: "series_search",
  // The page name and the shape of its arguments must match what SeriesPage declares in Screens,
  // as must the two names above with their own pages.
  open: (series) => pushPage("series", { series }),
  add: addSeriesByName,
  badge: ({ status }) => <SeriesStatusBadge status={status} />,
};
