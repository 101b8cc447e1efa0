import { faPen } from "@fortawesome/free-solid-svg-icons";
import type { ReactNode } from "react";
import {
  isPositionRange,
  type NotePosition,
  percentText,
  showNotePercentFor,
} from "@/model/notes/notePosition";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { DurationParts } from "@/text/durations";
import { formatNumberCompact } from "@/text/numbers";
import type { TextKeyIn } from "@/text/textKeys";
import { lookupText, translate } from "@/text/texts";
import { parseDoubleLenient } from "@/text/typedNumbers";
import type { SheetAction } from "@/ui/sheets/SheetActions";
import { showDurationListSheet } from "@/ui/sheets/showDurationListSheet";
import { showDurationPickerSheet } from "@/ui/sheets/showDurationPickerSheet";
import { showFieldListSheet } from "@/ui/sheets/showFieldListSheet";
import { showTextInputSheet } from "@/ui/sheets/showTextInputSheet";
import styles from "./noteFields.module.css";

type Range = [start: number, end: number];
type Unit = "page" | "percent" | "episode" | "time";

const UNITS: Record<string, Unit> = { PAGE: "page", PERCENT: "percent", EPISODE: "episode", TIME: "time" };
const UNIT_NAMES = { page: "Page", percent: "Percent", episode: "Episode", time: "Time" } as const;

/** Asks for a place in the book, or for a range where there is one; either sheet leads to the other. */
export async function editNotePosition(position: NotePosition): Promise<Range | undefined> {
  let isRange = isPositionRange(position);
  for (;;) {
    let hasSwitched = false;
    const unit = UNITS[position.pageType] ?? "page";
    const other: TextKeyIn<"notes"> = isRange ? `${unit}EditSingle` : "pageEditRange";
    const action = {
      label: translate(`notes.${other}`),
      icon: faPen,
      onTap: () => {
        hasSwitched = true;
      },
    };
    const entered = await (isRange ? enterRange : enterPlace)(position, unit, [action]);
    if (!hasSwitched) return entered;
    isRange = !isRange;
  }
}

type Enter = (
  position: NotePosition,
  unit: Unit,
  actions: readonly SheetAction[],
) => Promise<Range | undefined>;

const enterPlace: Enter = async ({ pageType, total, start }, unit, actions) => {
  const title = translate(`notes.${unit}EditTitle`);
  if (unit === "time") {
    const time = await showDurationPickerSheet({
      title,
      initial: timeOf(start),
      footer: ({ totalSeconds }) => <PercentPreview value={totalSeconds} pageType={pageType} total={total} />,
      actions,
    });
    return time && [time.totalSeconds, time.totalSeconds];
  }
  const text = await showTextInputSheet({
    title,
    initialText: startText(start, unit),
    emptyText: "0",
    keyboard: keyboardFor(unit),
    isCentered: true,
    footer: (typed) => <PercentPreview value={numberOf(typed)} pageType={pageType} total={total} />,
    actions,
  });
  return text === undefined ? undefined : [numberOf(text), numberOf(text)];
};

const enterRange: Enter = async ({ pageType, total, start, end }, unit, actions) => {
  const title = translate(`notes.${unit}RangeEditTitle`);
  const check = ([from, to]: readonly number[]) =>
    from! > to! ? translate(`page.error.invalid${UNIT_NAMES[unit]}Range`) : undefined;
  const labels = [lookupText("from"), lookupText("to")];
  const percent = (value: number): ReactNode => (
    <PercentPreview value={value} pageType={pageType} total={total} />
  );

  if (unit === "time") {
    const times = await showDurationListSheet({
      title,
      entries: [start, end].map((value, index) => ({ label: labels[index]!, initial: timeOf(value) })),
      check: (entered) => check(entered.map(({ totalSeconds }) => totalSeconds)),
      footer: ({ totalSeconds }) => percent(totalSeconds),
      actions,
    });
    return times?.map(({ totalSeconds }) => totalSeconds) as Range | undefined;
  }
  const texts = await showFieldListSheet({
    title,
    fields: [start, end].map((value, index) => ({
      label: labels[index]!,
      initialText: startText(value, unit),
      keyboard: keyboardFor(unit),
    })),
    check: (entered) => check(entered.map(numberOf)),
    footer: (typed) => percent(numberOf(typed)),
    actions,
  });
  return texts?.map(numberOf) as Range | undefined;
};

const numberOf = (text: string) => parseDoubleLenient(text) ?? 0;
const timeOf = (seconds: number | null) => DurationParts.ofSeconds(Math.trunc(seconds ?? 0), "hms");

const hasDecimals = (unit: Unit) =>
  unit === "percent" && locate(SettingsBloc).settings.percentWithDecimalPoints;
const keyboardFor = (unit: Unit) => (hasDecimals(unit) ? "decimal" : "whole");

/** The present value, to be typed over. */
function startText(value: number | null, unit: Unit): string {
  if (value === null) return "";
  return formatNumberCompact(hasDecimals(unit) ? value : Math.trunc(value));
}

interface PercentPreviewProps {
  value: number;
  pageType: string;
  total: number;
}

/** The entered place as a share of the book, where the reader wants to see it. */
function PercentPreview({ value, pageType, total }: PercentPreviewProps) {
  const isShown = value !== 0 && total > 0 && showNotePercentFor(locate(SettingsBloc).settings, pageType);
  return isShown && <p className={styles.percent}>({percentText(value, total)})</p>;
}
