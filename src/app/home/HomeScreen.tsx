import { showAddBookMenu } from "@/books/add/showAddBookMenu";
import { RewindYearsViewModel } from "@/stats/review/RewindYearsViewModel";
import { useViewModel } from "@/ui/useViewModel";
import { HomeHeader } from "./HomeHeader";
import styles from "./HomeScreen.module.css";
import { homeCards } from "./homeCards";
import { NewBookPromptCard } from "./NewBookPromptCard";
import { ReadingBooksListViewModel } from "./ReadingBooksListViewModel";
import { ReadingCarousel } from "./ReadingCarousel";

/** The first thing that a reader sees: the books being read, and the ways into the shelf. */
export default function HomeScreen() {
  const [reading, readingBooks] = useViewModel(() => new ReadingBooksListViewModel());
  const [{ years }] = useViewModel(() => new RewindYearsViewModel());
  // A blink of an eye; then everything comes at its place.
  if (reading.count === null || !years) return null;
  const home = { reading, reviewYears: years };
  const isReading = reading.books.length > 0;
  return (
    <>
      <div className={styles.top}>
        <HomeHeader isReading={isReading} />
        {isReading ? (
          <ReadingCarousel reading={reading} onShowBook={(place) => readingBooks.showBook(place)} />
        ) : (
          <div className={styles.prompt}>
            <NewBookPromptCard height={200} isShown onTap={() => showAddBookMenu()} />
          </div>
        )}
      </div>
      <div className={styles.cards}>
        {homeCards.map(
          ({ render, isShown, width }, index) =>
            (isShown?.(home) ?? true) && (
              <div key={String(index)} className={styles.card} data-width={width}>
                {render(home)}
              </div>
            ),
        )}
      </div>
    </>
  );
}
