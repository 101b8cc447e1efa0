import type { BookModel } from "@/model/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { showOverlayBanner } from "@/ui/messages/showOverlayBanner";
import { pushPage } from "@/ui/navigation/navigator";
import { BookLine } from "./BookLine";

/** Tells in passing what became of a book. A tap opens its page. */
export function showBookToast({ key, value }: KeyedRecord<string, BookModel>, message: string): void {
  showOverlayBanner({
    content: <BookLine book={value} message={message} />,
    closeIconColor: "var(--text-soft)",
    displayTime: 2000,
    onTap: () => pushPage("book_detail", { bookKey: key }),
    bottomGap: 8,
    sideGap: 24,
  });
}
