import { useEffect, useRef } from "react";
import { type CarouselHandle, HorizontalCarousel } from "@/ui/strips/HorizontalCarousel";
import { BookTile } from "./BookTile";
import { NewBookPromptCard } from "./NewBookPromptCard";
import type { ShelfCardState } from "./ShelfCardViewModel";

interface ReadingCarouselProps {
  reading: ShelfCardState;
  /** Hears at which place the reader looks. */
  onShowBook: (place: number) => void;
}

/** The books being read, to leaf through. Before the first of them is the invitation to the next one. */
export function ReadingCarousel({ reading: { books, count }, onShowBook }: ReadingCarouselProps) {
  const carousel = useRef<CarouselHandle>(null);
  const place = useRef(0);
  const shownKey = useRef(books[0]?.key);
  const knownCount = useRef(count);

  useEffect(() => {
    const hasNewBook = (count ?? 0) > (knownCount.current ?? 0);
    knownCount.current = count;
    // The order changes when a book is read in; the reader stays with the book that he looked at.
    const now = hasNewBook ? 0 : books.findIndex(({ key }) => key === shownKey.current);
    if (now >= 0 && now !== place.current) carousel.current?.showPage(now + 1);
  }, [books, count]);

  return (
    <HorizontalCarousel
      ref={carousel}
      count={books.length + 1}
      renderItem={(index, isCurrent) => {
        const book = books[index - 1];
        if (!book) return <NewBookPromptCard height={290} isShown={isCurrent} />;
        return <BookTile key={book.key} book={book} isCurrent={isCurrent} />;
      }}
      onPageChange={(page) => {
        place.current = page - 1;
        shownKey.current = books[page - 1]?.key;
        onShowBook(page - 1);
      }}
    />
  );
}
