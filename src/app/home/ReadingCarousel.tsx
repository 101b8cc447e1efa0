import { useEffect, useRef } from "react";
import { showAddBookMenu } from "@/books/add/showAddBookMenu";
import { type CarouselHandle, HorizontalCarousel } from "@/ui/strips/HorizontalCarousel";
import { BookTile } from "./BookTile";
import { NewBookPromptCard } from "./NewBookPromptCard";
import styles from "./ReadingCarousel.module.css";
import type { ShelfCardState } from "./ShelfCardViewModel";

interface ReadingCarouselProps {
  reading: ShelfCardState;
  /** Hears at which place the reader looks. */
  onShowBook: (place: number) => void;
}

/** The books being read, to leaf through. Before the first of them is the invitation to the next one. */
export function ReadingCarousel({ reading, onShowBook }: ReadingCarouselProps) {
  const { books } = reading;
  const carousel = useRef<CarouselHandle>(null);
  const place = useRef(0);
  const before = useRef(reading);
  const adding = useRef(Promise.resolve());

  useEffect(() => {
    const { books: booksBefore, count } = before.current;
    before.current = reading;
    // To a book just begun; else the reader stays with the one that he looked at, wherever it stands now.
    const hasNewBook = reading.count! > count!;
    const shown = booksBefore[place.current]?.key;
    const now = hasNewBook ? 0 : reading.books.findIndex(({ key }) => key === shown);
    if (now < 0 || now === place.current) return;
    // Whoever adds a book from here sees the way to it once he is back.
    void adding.current.then(() => carousel.current?.showPage(now + 1));
  }, [reading]);

  function addBook(): void {
    adding.current = showAddBookMenu();
  }

  return (
    <HorizontalCarousel
      ref={carousel}
      count={books.length + 1}
      renderItem={(index, isCurrent) => {
        const book = books[index - 1];
        if (book) return <BookTile key={book.key} book={book} isCurrent={isCurrent} />;
        return (
          <div className={styles.prompt}>
            <NewBookPromptCard height={290} isShown={isCurrent} onTap={addBook} />
          </div>
        );
      }}
      onPageChange={(page) => {
        place.current = page - 1;
        onShowBook(page - 1);
      }}
    />
  );
}
