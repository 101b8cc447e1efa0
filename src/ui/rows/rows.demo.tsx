import { faCloudArrowUp, faRotateLeft } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import { BookModel } from "@/model/books/BookModel";
import { progressLogTexts } from "@/model/books/progressLogTexts";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { SeriesModel } from "@/model/groups/SeriesModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { IconMenuCard } from "../cards/IconMenuCard";
import { OptionCard } from "../cards/OptionCard";
import type { Demos } from "../demo";
import { BookCard } from "./BookCard";
import { DateRangeText } from "./DateRangeText";
import { DateTimeRow } from "./DateTimeRow";
import { MonthNavigator } from "./MonthNavigator";
import { StatValueBlockRow } from "./StatValueBlockRow";
import { TimelineEntryView } from "./TimelineEntryView";
import { WarningBanner } from "./WarningBanner";

const column = { display: "grid", gap: 16 };
const evening = new Date(2026, 4, 14, 21, 41);

const series = new KeyedRecord("s", new SeriesModel("The Tidewater Chronicles"));
const book = (title: string, fields: Partial<BookModel> = {}) =>
  new KeyedRecord("b", new BookModel(title, fields));
const third = { seriesKey: "s", series, seriesNumber: 3, seriesNumberDecimal: 0.5 };
const done = new ReadRecordModel({ nth: 2, status: "DONE", star: 4.5 });

function Moments() {
  const [value, setValue] = useState(evening);
  return (
    <div style={column}>
      <DateTimeRow value={value} datePattern="yMMMd" has24Hours onChange={setValue} />
      <DateTimeRow value={value} datePattern="yMd" has24Hours={false} onChange={setValue} />
    </div>
  );
}

function Months() {
  const [month, setMonth] = useState(evening);
  return (
    <div style={column}>
      <MonthNavigator month={month} onChange={setMonth} />
      <MonthNavigator month={month} onChange={setMonth} iconSize={16} />
    </div>
  );
}

function Selection() {
  const [isSelected, setSelected] = useState(true);
  return (
    <BookCard
      book={book("Tap to select or leave out")}
      isSelected={isSelected}
      onTap={() => setSelected(!isSelected)}
    />
  );
}

export const demos: Demos = {
  BookCard: () => (
    <div style={{ marginInline: -16 }}>
      <BookCard book={book("Salt")} onTap={() => {}} />
      <BookCard
        book={book("The Long Way Round", { ...third, authors: ["Ada Finch"], publisher: "Lantern House" })}
        reading={done}
        showsSeries
        showsCreators
        showsPublisher
        showsStar
        showsStatus
        badge="2"
        onTap={() => {}}
      >
        <DateRangeText start={new Date(2026, 3, 2)} end={evening} pattern="yMd" />
      </BookCard>
      <BookCard
        book={book(
          "On the patience of rivers, and of everybody who has ever waited for one of them to come back, with a word on bridges, ferries, fords and other ways of not waiting",
          { ...third, wishlist: true },
        )}
        reading={done}
        seriesKeyOfList="s"
        showsStar
        onTap={() => {}}
      />
      <Selection />
    </div>
  ),
  DateTimeRow: Moments,
  MonthNavigator: Months,
  TimelineEntryView: () => (
    <div style={column}>
      <TimelineEntryView time={evening} content="Began to read" has24Hours />
      <TimelineEntryView
        time={evening}
        start={new Date(2026, 4, 14, 20, 30)}
        content={progressLogTexts({ seconds: 4260, pageType: "PAGE", value: 164, valueBefore: 120 }, true)}
        has24Hours={false}
      />
      <TimelineEntryView
        time={null}
        content={progressLogTexts({ seconds: 0, pageType: "TIME", value: 3600, valueBefore: 3690 }, true)}
        has24Hours
      />
    </div>
  ),
  StatValueBlockRow: () => (
    <div style={{ marginInline: -16 }}>
      <StatValueBlockRow values={[{ label: "Spent", value: "$128.40", subText: "9 books" }]} />
      <StatValueBlockRow
        values={[
          { label: "Read in all", value: "212 h 5 min" },
          { label: "A month", value: "17 h 40 min" },
          { label: "A day", value: "35 min" },
          { label: "A book", value: "8 h 50 min" },
        ]}
      />
    </div>
  ),
  WarningBanner: () => (
    <div>
      <WarningBanner text="Books of this collection are shown on all your devices." />
      <WarningBanner text="A collection with a very long notice, which goes on for more than a line, since there is so much to know about it." />
    </div>
  ),
  OptionCard: () => (
    <div style={column}>
      <OptionCard title="A file of this app" description="my-shelf-2026.zip" onTap={() => {}} />
      <OptionCard title="A table" warning="There is no table in this folder." />
    </div>
  ),
  IconMenuCard: () => (
    <div style={{ marginInline: -16 }}>
      <IconMenuCard title="Backups" icon={faCloudArrowUp} onTap={() => {}} />
      <IconMenuCard
        title="Books to return"
        icon={faRotateLeft}
        iconSize={80}
        iconOffset={20}
        onTap={() => {}}
      />
    </div>
  ),
};
