import type { BookModel } from "@/model/books/BookModel";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { shortTitle } from "@/text/shortTitle";
import { lookupText, translate } from "@/text/texts";
import { showCongratsDialog } from "@/ui/dialogs/CongratsDialog";
import { PerspectiveEntrance } from "@/ui/motion/PerspectiveEntrance";
import { BookCoverImage } from "@/ui/pictures/BookCoverImage";

/** Congratulates the reader on a book that was read to its end, unless the reader does not want that: then it answers false. */
export async function showBookDone(book: BookModel): Promise<boolean> {
  if (!locate(SettingsBloc).settings.bookDoneCongrats) return false;
  await showCongratsDialog({
    title: lookupText("congratulations"),
    message: translate("books.readAllDone", [shortTitle(book.title)]),
    children: (
      <PerspectiveEntrance tilt={60} scale={0.3} shift={80} delay={700}>
        <BookCoverImage path={book.image} title={book.title} width={150} radius={3} />
      </PerspectiveEntrance>
    ),
  });
  return true;
}
