import type { BookEntry } from "@/model/books/BookEntry";
import type { BookModel } from "@/model/books/BookModel";
import { locate } from "@/platform/locator";
import { UpdateBookUseCase } from "@/storage/books/UpdateBookUseCase";
import { shortTitle } from "@/text/shortTitle";
import { lookupText, translate } from "@/text/texts";
import { showConfirmDialog, showLoadingWhile } from "@/ui/dialogs/dialogs";
import { showSnackMessage } from "@/ui/messages/showSnackMessage";
import { BookLine } from "../items/BookLine";
import { showBookToast } from "../items/showBookToast";
import type { AddTarget } from "./AddTarget";
import { askSeriesNumber } from "./askSeriesNumber";

/** How a book of the shelf comes to a target. */
interface Addition {
  question: string;
  isThere: (book: BookModel) => boolean;
  edit: (book: BookModel, number?: number) => void;
  /** Asks for the number that the book gets there. */
  askNumber?: (bookKey: string) => Promise<number | undefined>;
  added: string;
  wasThere: string;
}

/** Adds a book of the shelf to the target, once the reader has confirmed it. Answers whether it was added. */
export async function addShelfBook({ key, value }: BookEntry, target: AddTarget): Promise<boolean> {
  const { question, isThere, edit, askNumber, added, wasThere } = additionTo(target);
  const answer = await showConfirmDialog({
    children: <BookLine book={value} message={question} />,
    confirmText: lookupText("yes"),
    dismissText: lookupText("noWaitAMinute"),
  });
  if (answer !== "ok") return false;
  if (isThere(value)) {
    showSnackMessage(wasThere);
    return false;
  }
  const number = await askNumber?.(key);
  if (askNumber && number === undefined) return false;
  return showLoadingWhile(async () => {
    const book = await locate(UpdateBookUseCase).change(key, (stored) => edit(stored, number));
    if (book) showBookToast(book, added);
    else showSnackMessage(translate("books.gone.title"));
  });
}

function additionTo({ collection, series }: AddTarget): Addition {
  if (collection) {
    const { key, value } = collection;
    return {
      question: translate("collection.addBookToCollectionConfirm", [shortTitle(value.name)]),
      isThere: (book) => book.collectionKeys.includes(key),
      edit: (book) => {
        book.collectionKeys = [...new Set([...book.collectionKeys, key])];
      },
      added: translate("collection.addedBookToCollection", [shortTitle(value.name)]),
      wasThere: translate("collection.alreadyAddedBook"),
    };
  }
  if (series) {
    const { key, value } = series;
    return {
      question: translate("series.addBookToSeriesConfirm", [shortTitle(value.name)]),
      isThere: (book) => book.seriesKey === key,
      askNumber: (bookKey) => askSeriesNumber(key, bookKey),
      edit: (book, number = 0) => {
        book.seriesKey = key;
        book.seriesNumber = Math.trunc(number);
        book.seriesNumberDecimal = number - book.seriesNumber;
      },
      added: translate("series.addedBookToSeries", [shortTitle(value.name)]),
      wasThere: translate("series.alreadyAddedBook"),
    };
  }
  return {
    question: translate("books.wishlist.addConfirm"),
    isThere: (book) => book.wishlist,
    edit: (book) => {
      book.wishlist = true;
    },
    added: translate("books.wishlist.added"),
    wasThere: translate("books.wishlist.alreadyAdded"),
  };
}
