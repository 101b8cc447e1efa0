import type { ReactNode } from "react";
import { collectionKind } from "@/books/collections/collectionKind";
import { seriesKind } from "@/books/series/seriesKind";
import type { RewindYearItem } from "@/stats/review/RewindYearsViewModel";
import { BookCalendarCard } from "./BookCalendarCard";
import { DailyStatCard } from "./DailyStatCard";
import { GroupsCard } from "./GroupsCard";
import { HomeRentalsCard } from "./HomeRentalsCard";
import { NotStartedCard } from "./NotStartedCard";
import { ReadingBooksCard } from "./ReadingBooksCard";
import { RewindCard } from "./RewindCard";
import type { ShelfCardState } from "./ShelfCardViewModel";
import { StatusTile } from "./StatusTile";
import { StreakCard } from "./StreakCard";
import { TagsCard } from "./TagsCard";
import { WishlistTile } from "./WishlistTile";
import { YearlyStatCard } from "./YearlyStatCard";

/** What decides which cards there are. */
interface HomeState {
  reading: ShelfCardState;
  reviewYears: readonly RewindYearItem[];
}

interface HomeCard {
  render: (home: HomeState) => ReactNode;
  /** Always, when not given. */
  isShown?: (home: HomeState) => boolean;
  /** "half" shares its line with the next one, "full" reaches from edge to edge. */
  width?: "half" | "full";
}

/** The cards below the books being read, from top to bottom. */
export const homeCards: readonly HomeCard[] = [
  {
    render: ({ reading }) => <ReadingBooksCard {...reading} />,
    isShown: ({ reading }) => reading.books.length > 0,
  },
  { render: ({ reading }) => <NotStartedCard isReading={reading.books.length > 0} />, width: "full" },
  { render: () => <WishlistTile />, width: "half" },
  { render: () => <StatusTile shelf="purchased" />, width: "half" },
  { render: () => <HomeRentalsCard /> },
  { render: () => <BookCalendarCard /> },
  { render: () => <StreakCard /> },
  { render: () => <DailyStatCard /> },
  { render: () => <YearlyStatCard /> },
  {
    render: ({ reviewYears }) => <RewindCard years={reviewYears} />,
    isShown: ({ reviewYears }) => reviewYears.length > 0,
    width: "full",
  },
  { render: () => <TagsCard /> },
  { render: () => <GroupsCard kind={collectionKind} />, width: "full" },
  { render: () => <GroupsCard kind={seriesKind} />, width: "full" },
  { render: () => <StatusTile shelf="paused" />, width: "half" },
  { render: () => <StatusTile shelf="givenUp" />, width: "half" },
  { render: () => <StatusTile shelf="all" /> },
];
