/*
 * Renders the headers and titled sections with made-up books and notes. `note` builds a model with
 * its book attached, `notes` collects the cases worth seeing, and the note example draws each of
 * them with and without its book. The remaining examples need no models, only texts, and their
 * taps do nothing.
 */
import { faSliders } from "@fortawesome/free-solid-svg-icons";
import { BookModel } from "@/model/books/BookModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { NoteModel } from "@/model/notes/NoteModel";
import type { NoteType } from "@/model/notes/NoteType";
import { SettingsModel } from "@/model/settings/SettingsModel";
import { CardBox } from "../cards/CardBox";
import { FileCard } from "../cards/FileCard";
import type { Demos } from "../demo";
import { NoteItemHeader } from "./NoteItemHeader";
import { ReadingCardBackdrop } from "./ReadingCardBackdrop";
import { SettingsSection } from "./SettingsSection";
import { StepSection } from "./StepSection";
import { TitledSection } from "./TitledSection";

/**
 * `Object.assign` writes into the model that `defaults()` returns, so it stays a `SettingsModel`;
 * a spread would give a plain object without its methods.
 */
const settings = Object.assign(SettingsModel.defaults(), { noteViewPercentWithPage: true });

/**
 * The book is set after construction, wrapped in a record, because the header reads it as
 * `note.book?.value`. With 480 pages in all, page 120 lies at a quarter of the book.
 */
function note(type: NoteType, page: number, pageEnd: number, title: string, authors: string[]): NoteModel {
  const made = new NoteModel({ type, page, pageEnd, totalPage: 480 });
  made.book = new KeyedRecord("1", new BookModel(title, { authors }));
  return made;
}

/**
 * The types must differ, since the cards below take their keys from them. Page 0 leaves the place
 * out, 120 to 164 is a real range, and an empty author list gives an empty line.
 */
const notes = [
  note("BOOK_CONTENT", 12, 12, "The Long Way Round", ["Ada Finch"]),
  note(
    "SUMMARY",
    120,
    164,
    "On the patience of rivers, and of everybody who has ever waited for one of them",
    ["Ada Finch", "Bartholomew Greenacre-Winterbottom", "Cecilia de la Fuente"],
  ),
  note("THOUGHT", 0, 0, "Salt", ["Ida Moor"]),
  note("QUESTION", 7, 7, "Salt", []),
];

/**
 * The negative margin widens the ground by 16 pixels on either side.
 */
const ground = { background: "var(--primary)", marginInline: -16 };

export const demos: Demos = {
  StepSection: () => (
    <StepSection title="Choose a file">
      <FileCard text="Open a table" fileName="my-books.csv" onTap={() => {}} />
      <FileCard text="Open a table" message="There are no books in this file" onTap={() => {}} />
    </StepSection>
  ),
  // `minmax(0, 1fr)` lets the column become narrower than its longest word, so a long title has to
  // shrink or wrap instead of widening the grid.
  SettingsSection: () => (
    <div style={{ display: "grid", gridTemplateColumns: "minmax(0, 1fr)", gap: 16 }}>
      <div style={ground}>
        <SettingsSection
          title="Mara's shelf"
          message="What are you reading today?"
          actions={[{ icon: faSliders, label: "What is shown here", onTap: () => {} }]}
        />
      </div>
      <div style={ground}>
        <SettingsSection
          title="Bartholomew Greenacre-Winterbottom's shelf of unread books"
          message="You have finished 124 books."
          profile={{ name: "Mara", image: "", onTap: () => {} }}
        />
      </div>
    </div>
  ),
  TitledSection: () => (
    <div>
      {[false, true].map((isCard) => (
        <TitledSection key={`${isCard}`} title="When a book is finished" padding="8px 16px" isCard={isCard}>
          What belongs together lies on one panel.
        </TitledSection>
      ))}
    </div>
  ),
  // Two passes over four notes make eight cards: first those with the book, then those with the
  // ribbon alone.
  NoteItemHeader: () => (
    <div style={{ display: "grid", gap: 24 }}>
      {[true, false].flatMap((showsBook) =>
        notes.map((each) => (
          <CardBox key={`${showsBook} ${each.type}`} radius={10} style={{ paddingBlockEnd: 16 }}>
            <NoteItemHeader
              note={each}
              dateText="5/14/2026 9:41 PM"
              showsBook={showsBook}
              settings={settings}
            />
          </CardBox>
        )),
      )}
    </div>
  ),
  // The backdrop takes its size from the box around it, which therefore needs a height and a
  // position of its own.
  ReadingCardBackdrop: () => (
    <div style={{ position: "relative", blockSize: 150, marginInline: -16 }}>
      <ReadingCardBackdrop />
    </div>
  ),
};
