/*
 * Shows the borrowed books that BooksToReturnBloc holds, grouped by due day, with their total in
 * the subtitle. As long as there are books, a card leads to the page on which they are marked as
 * returned. When that page is done, the bloc is refreshed and this page closes itself if nothing
 * is left to show. DueDay draws one group from the day and the books that the bloc put together,
 * and works out the remaining days itself.
 */
import { faRotateLeft } from "@fortawesome/free-solid-svg-icons";
import type { DueDayGroup } from "@/model/books/dueDays";
import { rentalDueColor, rentalDueText } from "@/model/books/rentalDueText";
import { daysBetween } from "@/model/calendarDays";
import { locate } from "@/platform/locator";
import { BooksToReturnBloc } from "@/state/BooksToReturnBloc";
import { useSettings } from "@/state/useSettings";
import { bookCountText } from "@/text/bookCountText";
import { formatUserDate } from "@/text/dates";
import { translate, translateCount } from "@/text/texts";
import { IconMenuCard } from "@/ui/cards/IconMenuCard";
import { AppDivider } from "@/ui/layout/AppDivider";
import { pushPage } from "@/ui/navigation/navigator";
import { usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { useViewModelState } from "@/ui/useViewModel";
import { BookItemsView } from "../items/BookItemsView";
import styles from "./BooksToReturnPage.module.css";

declare module "@/ui/navigation/screens" {
  interface Screens {
    book_rental_list: object;
  }
}

/** The borrowed books by the day on which they have to go back. */
export default function BooksToReturnPage() {
  const page = usePage();
  const rentals = locate(BooksToReturnBloc);
  const { books, dueDays } = useViewModelState(rentals);

  async function openRentalsToReturn(): Promise<void> {
    // The next steps count on this promise settling when the pushed page has closed; refreshing
    // any sooner would miss what the reader marks there.
    await pushPage("book_rentals_to_return");
    await rentals.refresh();
    // Reads the bloc's state anew, because `books` still belongs to the render in which the card
    // was tapped.
    if (rentals.state.books.length === 0) page.close();
  }

  return (
    <AppScaffold
      title={translate("books.rentals.booksToReturn")}
      subtitle={translateCount("books.rentals.count", books.length)}
      isWide
      gap={24}
    >
      {books.length > 0 && (
        <IconMenuCard
          title={translate("books.rentals.return.title")}
          icon={faRotateLeft}
          iconSize={80}
          iconOffset={20}
          iconColor="color-mix(in srgb, var(--secondary) 50%, transparent)"
          onTap={openRentalsToReturn}
        />
      )}
      {dueDays.map((group) => (
        <DueDay key={group.day.getTime()} {...group} />
      ))}
    </AppScaffold>
  );
}

function DueDay({ day, books }: DueDayGroup) {
  const { dateFormat } = useSettings();
  // Counted from today at every render, so the heading and its colour can change while the group
  // stays the same. On 30 March a group due on 1 April has 2 days left.
  const daysLeft = daysBetween(new Date(), day);
  return (
    <section className={styles.day}>
      <h2 className={styles.due} style={{ color: rentalDueColor(daysLeft) }}>
        {rentalDueText(daysLeft)}
      </h2>
      <div className={styles.details}>
        {formatUserDate(day, dateFormat)}
        <div className={styles.line}>
          <AppDivider color="var(--line)" />
        </div>
        {bookCountText(books.length)}
      </div>
      <BookItemsView layout="grid" books={books} />
    </section>
  );
}
