import { formattingLocale } from "./formattingLocale";

interface DayPeriods {
  /** The words for the hours before and after noon. */
  names: [string, string];
  /** Whether they stand before the time. */
  isFirst: boolean;
}

/** How the reader's country tells the halves of the day apart; null where clocks count to 24. */
export function dayPeriods(): DayPeriods | null {
  const format = new Intl.DateTimeFormat(formattingLocale(), { hour: "numeric", minute: "2-digit" });
  if (!format.resolvedOptions().hour12) return null;
  const [morning, evening] = [6, 18].map((hour) => format.formatToParts(new Date(2000, 0, 1, hour)));
  const nameIn = (parts?: Intl.DateTimeFormatPart[]) =>
    parts?.find((part) => part.type === "dayPeriod")?.value ?? "";
  const place = (type: string) => morning!.findIndex((part) => part.type === type);
  return { names: [nameIn(morning), nameIn(evening)], isFirst: place("dayPeriod") < place("hour") };
}
