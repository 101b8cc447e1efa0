import { useEffect, useState } from "react";
import { locate } from "@/state/locator";
import { GetBookByKeyUseCase } from "@/storage/books/GetBookByKeyUseCase";
import { translate } from "@/text/texts";
import { AppScaffold } from "@/ui/page/AppScaffold";

declare module "@/ui/navigation/screens" {
  interface Screens {
    book_detail: { args: { bookKey: string } };
  }
}

/** All that is known of one book. */
export default function BookDetailPage({ bookKey }: { bookKey: string }) {
  const [title, setTitle] = useState("");
  useEffect(() => {
    locate(GetBookByKeyUseCase)
      .call(bookKey)
      .then((book) => setTitle(book?.value.title ?? translate("books.notFound")));
  }, [bookKey]);
  return <AppScaffold title={title}>{null}</AppScaffold>;
}
