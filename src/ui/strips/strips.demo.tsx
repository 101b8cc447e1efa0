import { useEffect, useRef, useState } from "react";
import { readingDayStart } from "@/model/stats/readingDays";
import { UnderlinedTextButton } from "../buttons/UnderlinedTextButton";
import { CardBox } from "../cards/CardBox";
import type { Demos } from "../demo";
import type { StripDay } from "./DayCell";
import { type CarouselHandle, HorizontalCarousel } from "./HorizontalCarousel";
import { ReadingDayStrip } from "./ReadingDayStrip";

const today = readingDayStart(new Date());

function daysFrom(first: number, last: number): StripDay[] {
  return Array.from({ length: last - first + 1 }, (_, index) => {
    const day = readingDayStart(today, { shift: first + index });
    const chance = (day.getDate() * 7 + day.getMonth() * 3) % 10;
    return { day, hasActivity: day <= today && chance > 2, goalRatio: day <= today ? chance / 8 : 0 };
  });
}

const MONTHS = ["January", "February", "March", "April", "May", "June", "July", "August", "September"];
const monthLabel = (year: number, month: number, withYear: boolean) => {
  const name = [...MONTHS, "October", "November", "December"][month - 1]!;
  return withYear ? `${year} ${name}` : name;
};

function Days() {
  const [first, setFirst] = useState(-14);
  const [selected, setSelected] = useState(today);
  const [days, setDays] = useState<StripDay[]>([]);
  useEffect(() => setDays(daysFrom(-14, 3)), []);
  async function loadEarlier() {
    await new Promise((done) => setTimeout(done, 300));
    setFirst(first - 21);
    setDays([...daysFrom(first - 21, first - 1), ...days]);
  }
  return (
    <div style={{ marginInline: -16 }}>
      <ReadingDayStrip
        days={days}
        selected={selected}
        onSelect={setSelected}
        loadEarlier={loadEarlier}
        monthLabel={monthLabel}
      />
      <p style={{ margin: 16 }}>
        {selected.toDateString()}, {days.length} days
      </p>
    </div>
  );
}

function Cards() {
  const [page, setPage] = useState(0);
  const carousel = useRef<CarouselHandle>(null);
  return (
    <div style={{ marginInline: -16 }}>
      <HorizontalCarousel
        ref={carousel}
        count={12}
        onPageChange={setPage}
        renderItem={(index, isCurrent) => (
          <CardBox radius={16} padding={16} style={{ blockSize: "100%", marginInline: 8 }} onTap={() => {}}>
            {index === 0 ? "A new book" : `Book ${index}`} {isCurrent && "is in the middle"}
          </CardBox>
        )}
      />
      <p style={{ margin: 16 }}>Card {page}</p>
      <UnderlinedTextButton onTap={() => carousel.current?.showPage(1)}>
        Back to the first book
      </UnderlinedTextButton>
    </div>
  );
}

export const demos: Demos = { ReadingDayStrip: Days, HorizontalCarousel: Cards };
