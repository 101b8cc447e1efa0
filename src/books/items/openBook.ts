import type { BookEntry } from "@/model/books/BookEntry";
import { showInterstitialAdIfAllowed } from "@/ui/ads/showInterstitialAd";
import { pushPage } from "@/ui/navigation/navigator";

/** Opens the page of a book that the reader has tapped in a list. */
export function openBook({ key }: Pick<BookEntry, "key">): void {
  void showInterstitialAdIfAllowed(() => pushPage("book_detail", { bookKey: key }));
}
