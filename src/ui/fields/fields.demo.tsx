import { useState } from "react";
import type { Demos } from "../demo";
import { DateCalendar } from "./DateCalendar";

const today = new Date();

function CalendarOfReadings() {
  const [day, setDay] = useState<Date | null>(null);
  return (
    <>
      <DateCalendar selected={day} first={new Date(1926, 0, 1)} last={today} onChange={setDay} />
      <output>{day?.toDateString() ?? "none"}</output>
    </>
  );
}

export const demos: Demos = {
  DateCalendar: CalendarOfReadings,
};
