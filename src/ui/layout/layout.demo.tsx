/*
 * Sets up samples for the layout components, from a divider to lists of 10,000 entries. The long
 * samples are computed from an index, so they come out the same on each load and still differ in
 * content and height. Entries made at module level are shared by all renders, while what a tap
 * changes lives in component state.
 */
import { useState } from "react";
import { BookModel } from "@/model/books/BookModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { CardBox } from "../cards/CardBox";
import { BarChart } from "../charts/BarChart";
import { PieChart } from "../charts/PieChart";
import { ProgressRingView } from "../charts/ProgressRingView";
import { StarRatingView } from "../charts/StarRatingView";
import type { Demos } from "../demo";
import { AnimatedProgressBar } from "../motion/AnimatedProgressBar";
import { LikeToggleButton } from "../motion/LikeToggleButton";
import { PatternPainter } from "../patterns/PatternPainter";
import { BookCard } from "../rows/BookCard";
import { AppDivider } from "./AppDivider";
import { LongList } from "./LongList";
import { MasonryGridLayout } from "./MasonryGridLayout";
import { SpeechBubble } from "./SpeechBubble";
import { SuggestionListPanel } from "./SuggestionListPanel";

/**
 * Deleting filters the text out of the state, so its entry disappears; selecting does nothing.
 */
function Suggestions() {
  const [texts, setTexts] = useState(["Novel", "Nature writing", "Notes from a long walk", "Norway"]);
  return (
    <SuggestionListPanel
      texts={texts}
      onSelect={() => undefined}
      onDelete={(text) => setTexts(texts.filter((each) => each !== text))}
    />
  );
}

/**
 * Looked up by place in `Row`, so there must be at least as many colors as parts.
 */
const colors = ["#4281B3", "#42B2AC", "#B24280", "#B27342"];

function Row({ index }: { index: number }) {
  const [isOpen, setOpen] = useState(false);
  // The remainder plus one keeps each value from 1 to 7, never zero. Row 3 gets 6, 3, 7 and 4.
  const parts = [4, 3, 2, 1].map((part, place) => ({
    value: ((index * part) % 7) + 1,
    valueText: "",
    label: String(part),
    color: colors[place]!,
  }));
  // Rows 2, 7, 12 and so on show their bar chart from the start, and a tap doesn't hide it; others
  // open and close. This gives the grid rows of unequal height. Ratings run from 0 to 5 in halves:
  // row 7 gets 3.5.
  return (
    <div style={{ padding: 8 }}>
      <CardBox radius={16} padding={16} style={{ display: "grid", gap: 8 }}>
        <div style={{ display: "flex", gap: 10, alignItems: "center" }}>
          <div style={{ position: "relative", inlineSize: 56, blockSize: 56, borderRadius: 56 }}>
            <PatternPainter seed={index} />
          </div>
          <button type="button" onClick={() => setOpen(!isOpen)}>
            Book {index + 1}
            <br />
            <StarRatingView rating={(index % 11) / 2} size={14} />
          </button>
          <ProgressRingView progress={(index % 100) / 100} size={50} />
          <div style={{ inlineSize: 50 }}>
            <PieChart parts={parts} />
          </div>
          <LikeToggleButton isLiked={index % 3 === 0} onChange={() => undefined} label="Like" />
        </div>
        <AnimatedProgressBar value={(index % 100) / 100} />
        {(isOpen || index % 5 === 2) && (
          <BarChart
            label="Pages"
            height={80}
            highlightIndex={index % 7}
            items={[3, 5, 2, 8, 6, 9, 1].map((value, ordinal) => ({
              ordinal,
              value,
              label: "",
              valueText: "",
            }))}
          />
        )}
      </CardBox>
    </div>
  );
}

/**
 * Made once, so a render that changes only the column count passes on the same array.
 */
const someRows = Array.from({ length: 10_000 }, (_, key) => ({ key }));
const renderRow = ({ key }: { key: number }) => <Row index={key} />;

function ManyRows({ columns }: { columns: number }) {
  const [more, setMore] = useState(0);
  // New rows take the present length as their key: 10000 first, then 10001. As none is ever
  // removed, no key comes twice.
  const [rows, setRows] = useState(someRows);
  // The fixed height with `overflow` makes this box scroll instead of the page.
  return (
    <div style={{ blockSize: 600, overflow: "auto" }} data-testid="scroller">
      <button type="button" onClick={() => setMore(more + 1)}>
        Another column
      </button>
      <button type="button" onClick={() => setRows([{ key: rows.length }, ...rows])}>
        Another row at the top
      </button>
      <MasonryGridLayout
        entries={rows}
        columns={columns + more}
        estimatedHeight={124}
        renderItem={renderRow}
      />
    </div>
  );
}

/**
 * One record serves all the books, so they all show the same status and stars.
 */
const done = new ReadRecordModel({ nth: 1, status: "DONE", star: 4.5 });
const books = Array.from({ length: 10_000 }, (_, index) => {
  // The addition comes 0 to 3 times in turn, for titles of different lengths: index 5 gives "Book
  // 6" with one addition.
  const title = `Book ${index + 1}${", which has a longer name than others".repeat(index % 4)}`;
  return new KeyedRecord(
    String(index),
    new BookModel(title, { authors: ["Ada Finch"], image: "demo/cover" }),
  );
});
const renderBook = (book: (typeof books)[number]) => (
  <BookCard book={book} reading={done} showsCreators showsStar showsStatus onTap={() => undefined} />
);

/**
 * Samples that need state are components of their own above; the others are written in place.
 */
export const demos: Demos = {
  "LongList, 10,000 books": () => (
    <div style={{ blockSize: 600, overflow: "auto", marginInline: -16 }} data-testid="books">
      <LongList entries={books} renderItem={renderBook} estimatedHeight={152} />
    </div>
  ),
  "MasonryGridLayout, 10,000 rows": () => <ManyRows columns={1} />,
  AppDivider: () => (
    <>
      <AppDivider />
      <AppDivider height={32} thickness={2} startIndent={16} endIndent={64} color="var(--secondary)" />
    </>
  ),
  SpeechBubble: () => <SpeechBubble>Tap here to start reading this book</SpeechBubble>,
  SuggestionListPanel: Suggestions,
};
