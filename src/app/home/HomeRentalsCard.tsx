import { faHourglassHalf } from "@fortawesome/free-solid-svg-icons";
import { rentalDueText } from "@/model/books/rentalDueText";
import { daysBetween } from "@/model/calendarDays";
import { locate } from "@/platform/locator";
import { BooksToReturnBloc } from "@/state/BooksToReturnBloc";
import { bookCountText } from "@/text/bookCountText";
import { translate } from "@/text/texts";
import { pushPage } from "@/ui/navigation/navigator";
import { useViewModelState } from "@/ui/useViewModel";
import { HomeShortcutCard } from "./HomeShortcutCard";

/** Leads to the borrowed books, and says what has to go back next. Not there without any. */
export function HomeRentalsCard() {
  const [nearest] = useViewModelState(locate(BooksToReturnBloc)).dueDays;
  if (!nearest) return null;
  const dueText = rentalDueText(daysBetween(new Date(), nearest.day));
  return (
    <HomeShortcutCard
      title={translate("books.rentals.booksToReturn")}
      subtitle={`${dueText} - ${bookCountText(nearest.books.length)}`}
      icon={faHourglassHalf}
      onTap={() => pushPage("book_rental_list")}
    />
  );
}
