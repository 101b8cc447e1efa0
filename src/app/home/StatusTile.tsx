import { faFlag } from "@fortawesome/free-regular-svg-icons";
import { faBookOpen, faHeart, faMoneyBillWave, faPause } from "@fortawesome/free-solid-svg-icons";
import { shelfQueries } from "@/books/shelf/shelfQueries";
import { bookCountText } from "@/text/bookCountText";
import { translate } from "@/text/texts";
import { pushPage } from "@/ui/navigation/navigator";
import { useViewModel } from "@/ui/useViewModel";
import { HomeShortcutCard } from "./HomeShortcutCard";
import { ShelfCardViewModel } from "./ShelfCardViewModel";

const TILES = {
  all: { title: "books.all.title", icon: faBookOpen, page: "book_all_list" },
  wishlist: { title: "books.wishlist.title", icon: faHeart, page: "wishlist" },
  purchased: { title: "books.purchased.title", icon: faMoneyBillWave, page: "purchased_books" },
  paused: { title: "books.readPause.list", icon: faPause, page: "book_pause_list" },
  givenUp: { title: "books.giveUp.title", icon: faFlag, page: "book_give_up_list" },
} as const;

/** Leads to one list of the shelf, and says how many books it has. */
export function StatusTile({ shelf }: { shelf: keyof typeof TILES }) {
  const [{ count }] = useViewModel(() => new ShelfCardViewModel(shelfQueries[shelf]));
  const { title, icon, page } = TILES[shelf];
  return (
    <HomeShortcutCard
      title={translate(title)}
      subtitle={count === null ? "" : statusTileCountText(count)}
      icon={icon}
      onTap={() => pushPage(page)}
    />
  );
}

function statusTileCountText(count: number): string {
  return count < 1 ? translate("books.countEmpty") : bookCountText(count);
}
