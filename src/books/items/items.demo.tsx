/*
 * Shows the cards, the stack and the pile of covers with made-up books. The cards come from a
 * table in which each row pairs the fields of a book with the look of a list, while the pile has a
 * button that moves it on step by step.
 */
import { useState } from "react";
import { BookModel } from "@/model/books/BookModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { FilledButton } from "@/ui/buttons/FilledButton";
import type { Demos } from "@/ui/demo";
import { AddBookTile } from "./AddBookTile";
import { AnimatedCoverPile } from "./AnimatedCoverPile";
import { BookGridCard } from "./BookGridCard";
import type { BookItemLook } from "./BookItemLook";
import { CoverStack } from "./CoverStack";

const nothing = () => {};
const cover = "images/icon_svg/person.svg";
/**
 * The given fields come last, so they can replace the defaults, even the status.
 */
const read = (status: "READING" | "DONE", fields: Partial<ReadRecordModel> = {}) =>
  new ReadRecordModel({ nth: 1, status, start: 1, totalPage: 100, ...fields });

/**
 * Titles serve as keys too and must differ. The last value has three cases: left out, no check dot
 * appears; true and false show it marked and unmarked.
 */
const cards: [title: string, fields: Partial<BookModel>, look: BookItemLook, isSelected?: boolean][] = [
  ["Salt", {}, {}],
  ["The Collected Letters of a Lighthouse Keeper’s Widow, Volume One", { wishlist: true }, {}],
  ["Being read", { reads: [read("READING", { page: 62 })] }, { showsProgress: true, showsStatusIcon: true }],
  ["Finished", { reads: [read("DONE", { star: 3.5 })] }, { showsStars: true, showsStatusIcon: true }],
  [
    "Of a series, and wished for",
    { seriesKey: "s", seriesNumber: 2, seriesNumberDecimal: 0.5, wishlist: true },
    { seriesKey: "s", showsStatusIcon: true },
  ],
  ["Selected", {}, {}, true],
  ["Not selected", {}, {}, false],
];

/**
 * Keeps the step in its own state, so that a tap renders only the pile anew.
 */
function Pile() {
  const [turn, setTurn] = useState(1);
  // Scatters the covers by arithmetic instead of chance, so a cover keeps its place in each
  // render: index 1 lies at x -3, y -7, turned by 14 degrees, and index 2 at x 34, y -4, turned by
  // 13. The index in the path makes the paths differ, which the pile needs for its keys.
  const piled = (index: number) => ({
    path: `${cover}?${index}`,
    x: ((index * 37) % 80) - 40,
    y: ((index * 23) % 20) - 10,
    turn: ((index * 29) % 30) - 15,
  });
  // From step 1 to 2, cover 1 moves from arriving to leaving and is made anew under another key,
  // cover 2 stays as it is, and cover 3 is added.
  return (
    <>
      <div style={{ display: "grid", blockSize: 200 }}>
        <AnimatedCoverPile leaving={[piled(turn - 1)]} arriving={[piled(turn), piled(turn + 1)]} />
      </div>
      <FilledButton label="Next" onTap={() => setTurn(turn + 1)} />
    </>
  );
}

export const demos: Demos = {
  // The reading is null for all cards, so status and progress come from the reads of each book.
  BookGridCard: () => (
    <div style={{ display: "flex", flexWrap: "wrap", gap: 12 }}>
      {cards.map(([title, fields, look, isSelected]) => (
        <div key={title} style={{ inlineSize: 110 }}>
          <BookGridCard
            book={new KeyedRecord(title, new BookModel(title, fields))}
            width={110}
            look={look}
            reading={null}
            isSelected={isSelected}
            onTap={nothing}
          />
        </div>
      ))}
      <div style={{ inlineSize: 110 }}>
        <AddBookTile layout="grid" width={110} onTap={nothing} />
      </div>
    </div>
  ),
  CoverStack: () => <CoverStack covers={[{ image: "" }, { image: "", title: "Emma" }]} size={40} />,
  AnimatedCoverPile: () => <Pile />,
};
