import { CoverStack } from "@/books/items/CoverStack";
import { translateCount } from "@/text/texts";
import { pushPage } from "@/ui/navigation/navigator";
import { HomeCardFrame } from "./HomeCardFrame";
import type { ShelfCardState } from "./ShelfCardViewModel";

/** Leads from the books that the reader leafs through to the list of them. */
export function ReadingBooksCard({ books, count }: ShelfCardState) {
  return (
    <HomeCardFrame
      title={translateCount("books.ing.count", count ?? 0)}
      trailing={<CoverStack covers={books.slice(0, 3).map(({ value }) => value)} size={30} />}
      onTap={() => pushPage("book_ing_list")}
    />
  );
}
