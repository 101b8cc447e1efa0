import { formatNumberGrouped, zeroPad } from "./numbers";
import type { TextKeyIn } from "./textKeys";
import { translate } from "./texts";

/** The fields that a duration is split into: hours, minutes and seconds, or only two of them. */
export type DurationUnit = "hms" | "hm" | "ms";

type Field = "hours" | "minutes" | "seconds";

const FIELDS: Record<DurationUnit, readonly Field[]> = {
  hms: ["hours", "minutes", "seconds"],
  hm: ["hours", "minutes"],
  ms: ["minutes", "seconds"],
};

export class DurationParts {
  constructor(
    readonly unit: DurationUnit,
    readonly hours: number,
    readonly minutes: number,
    readonly seconds: number,
    /** How many digits a field has at least when it is written. */
    readonly digits = 2,
  ) {}

  /** Splits whole seconds; what is less than the smallest field is dropped. */
  static ofSeconds(total: number, unit: DurationUnit, digits = 2): DurationParts {
    const minutes = Math.trunc(total / 60);
    if (unit === "ms") return new DurationParts(unit, 0, minutes, total % 60, digits);
    const seconds = unit === "hms" ? total % 60 : 0;
    return new DurationParts(unit, Math.trunc(minutes / 60), minutes % 60, seconds, digits);
  }

  get totalSeconds(): number {
    return this.hours * 3600 + this.minutes * 60 + this.seconds;
  }

  padded(field: Field): string {
    return zeroPad(Math.abs(this[field]), this.digits);
  }

  /** As a clock shows it: "01:02:05". */
  get clockText(): string {
    const sign = this.totalSeconds < 0 ? "-" : "";
    return sign + FIELDS[this.unit].map((field) => this.padded(field)).join(":");
  }

  /** In words: "1 h 2 min". Fields that are 0 are left out, and so are the seconds after full hours. */
  get wordsText(): string {
    return translate(`time.${this.wordsKey()}`, {
      h: this.hours < 1000 ? this.padded("hours") : formatNumberGrouped(this.hours),
      m: this.padded("minutes"),
      s: this.padded("seconds"),
    });
  }

  private wordsKey(): TextKeyIn<"time"> {
    if (this.hours < 1 && this.minutes < 1) return "s";
    if (this.hours < 1) return this.seconds < 1 ? "m" : "ms";
    if (this.minutes < 1) return "h";
    return this.seconds < 1 ? "hm" : "hms";
  }
}

/** A duration as a clock shows it, or in words. */
export function formatDurationValue(seconds: number | null, unit: DurationUnit, clock = false): string {
  const parts = DurationParts.ofSeconds(Math.trunc(seconds ?? 0), unit, clock ? 2 : 0);
  return clock ? parts.clockText : parts.wordsText;
}

/** How long somebody has read, to the minute; to the second below one minute. */
export function formatReadTime(seconds: number): string {
  const { hours, minutes } = DurationParts.ofSeconds(Math.trunc(seconds), "hm");
  if (hours < 1 && minutes < 1) return translate("time.formatSeconds", [Math.trunc(seconds)]);
  if (hours < 1) return translate("time.formatMinutes", [minutes]);
  if (minutes < 1) return translate("time.formatHours", [formatNumberGrouped(hours)]);
  return translate("time.formatHourMinutes", [formatNumberGrouped(hours), minutes]);
}
