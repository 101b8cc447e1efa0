import { faCalendar, faClock, faTrashCan } from "@fortawesome/free-regular-svg-icons";
import { faPen } from "@fortawesome/free-solid-svg-icons";
import { sameTimeOn } from "@/model/calendarDays";
import { formatDayKey, isSameReadingDay, parseDayKey } from "@/model/stats/readingDays";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { formatUserDate, timePattern } from "@/text/dates";
import { lookupText, translate } from "@/text/texts";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import { pushPage } from "@/ui/navigation/navigator";
import { showDatePickerSheet } from "@/ui/sheets/showDatePickerSheet";
import { type OptionSheetEntry, showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { showTimePickerSheet } from "@/ui/sheets/showTimePickerSheet";
import { showTypedNumberDeleteConfirmDialog } from "@/ui/sheets/showTypedNumberDeleteConfirmDialog";
import { ReadSessionState } from "../session/ReadSessionState";
import { EditTimelineUseCase } from "./EditTimelineUseCase";
import { tellOtherTime } from "./tellOtherTime";
import { canReopen, possibleTimes } from "./timelineEdits";
import type { SessionEntry, TimelineEntry } from "./timelineEntries";

type Task = OptionSheetEntry<() => unknown>;

/** What the reader can correct about an entry of a history. Takes all entries, for what lies before and after it. */
export async function showTimelineMenu(
  entry: TimelineEntry,
  entries: readonly TimelineEntry[],
): Promise<void> {
  const remove: Task = { value: () => confirmDelete(entry), title: lookupText("delete"), icon: faTrashCan };
  const edits = entry.kind === "session" ? [sessionTask(entry)] : timeTasks(entry, entries);
  const task = await showListPickerSheet({
    title: lookupText("selectTask"),
    options: canDelete(entry) ? [...edits, remove] : edits,
  });
  await task?.();
}

function sessionTask({ book, reading, log }: SessionEntry): Task {
  return {
    value: () => pushPage("read_session_save", { session: ReadSessionState.forEntry(book, reading, log) }),
    title: translate("readSession.edit"),
    icon: faPen,
  };
}

function timeTasks(entry: TimelineEntry, entries: readonly TimelineEntry[]): Task[] {
  const { dateFormat, timeFormat24 } = locate(SettingsBloc).settings;
  const editDate: Task = {
    value: () => pickDate(entry, entries),
    title: lookupText("editDate"),
    subtitle: formatUserDate(entry.time, dateFormat),
    icon: faCalendar,
  };
  const editTime: Task = {
    value: () => pickTime(entry, timeFormat24),
    title: lookupText("editTime"),
    subtitle: formatUserDate(entry.time, timePattern(timeFormat24)),
    icon: faClock,
  };
  return entry.time < 1 ? [editDate] : [editDate, editTime];
}

function canDelete({ kind, book, reading }: TimelineEntry): boolean {
  if (kind === "start") return false;
  return (kind !== "done" && kind !== "giveUp") || canReopen(book.value, reading);
}

/** An event can move until the day of the one before it, and of the one after it. */
async function pickDate(entry: TimelineEntry, entries: readonly TimelineEntry[]): Promise<void> {
  const { time, reading } = entry;
  const [first, last] = possibleTimes(reading, entry);
  const others = entries.filter((other) => time > 0 && other.time > 0 && !isSameReadingDay(other.time, time));
  const before = others.findLast((other) => other.time < time)?.time ?? first;
  const after = others.find((other) => other.time > time)?.time ?? last;
  const date = await showDatePickerSheet({
    title: translate("time.chooseDate"),
    selected: time > 0 ? new Date(time) : null,
    first: new Date(Math.max(first, before)),
    last: new Date(Math.min(last, after)),
  });
  if (date) await move(entry, time > 0 ? sameTimeOn(date, time) : parseDayKey(formatDayKey(date))!);
}

async function pickTime(entry: TimelineEntry, has24Hours: boolean): Promise<void> {
  const value = new Date(entry.time);
  const time = await showTimePickerSheet({ title: translate("time.chooseTime"), value, has24Hours });
  if (time) await move(entry, new Date(time.setSeconds(0, 0)));
}

async function move(entry: TimelineEntry, wanted: Date): Promise<void> {
  await tellIfFailing(async () => {
    const time = await locate(EditTimelineUseCase).move(entry, wanted);
    if (time !== null) tellOtherTime(time, wanted);
  });
}

async function confirmDelete(entry: TimelineEntry): Promise<void> {
  const isEnd = entry.kind === "done" || entry.kind === "giveUp";
  const consequence = isEnd ? `${translate("books.timeline.deleteEnd")}\n\n` : "";
  const isWanted = await showTypedNumberDeleteConfirmDialog({
    title: lookupText("delete"),
    message: consequence + lookupText("deleteConfirmMessage"),
    messageWithNumber: consequence + lookupText("deleteConfirmMessageWithNumbers"),
  });
  if (isWanted) await tellIfFailing(() => locate(EditTimelineUseCase).delete(entry));
}
