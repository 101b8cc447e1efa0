import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { isEnded, isOpen } from "@/model/books/ReadStatus";
import { dayNumber } from "@/model/calendarDays";
import { factsOf } from "./factsOf";

/** 0 for an unknown time. Files know the day, not the hour. */
export const dayOf = (time: number) => (time > 0 ? dayNumber(new Date(time)) : 0);

export const isSameDay = (a: number, b: number) => dayOf(a) !== 0 && dayOf(a) === dayOf(b);

/**
 * Brings the readings that a file tells of together with those that are there. The list may have come before, and the reader
 * has read on since, or it is an old one: no session is lost, and no reading that goes on ends with one of long ago.
 */
export function joinReads(
  stored: readonly ReadRecordModel[],
  told: readonly ReadRecordModel[],
): ReadRecordModel[] {
  const known = findKnown(stored, told);
  const found = new Set(known.values());
  const joined = told.map((read) => {
    const mine = known.get(read);
    return mine ? joinRead(mine, read) : read;
  });
  // Copies: the numbers that they have by now tell which notes are theirs.
  return [...joined, ...stored.filter((read) => !found.has(read)).map((read) => read.copyWith())];
}

type Comparison = (mine: ReadRecordModel, told: ReadRecordModel) => boolean;

/** The surest first. Who reads a book again may find only the day in a list on which the book came into that. */
const COMPARISONS: readonly Comparison[] = [
  (mine, told) =>
    isSameDay(mine.start, told.start) && !(mine.end && told.end && !isSameDay(mine.end, told.end)),
  (mine, told) => isSameDay(mine.end, told.end),
  (mine, told) =>
    Boolean(told.comment) && mine.comment === told.comment && (isChangedHere(mine) || isPossible(mine, told)),
  // A list may only count them. The reader can have given one its days since then, by which it has moved.
  (mine, told) => isUndated(told) && mine.status === told.status && (isUndated(mine) || isDatedLate(mine)),
  (mine, told) => mine.nth === told.nth && isPossible(mine, told),
  (mine, told) => isSameDay(mine.start, told.start),
];

const isUndated = ({ start, end }: ReadRecordModel) => start === 0 && end === 0;

const isChangedHere = ({ createdAt, updatedAt }: ReadRecordModel) => updatedAt > createdAt;

/** Whatever was read in the app ended after it was entered. */
const isDatedLate = (read: ReadRecordModel) => isChangedHere(read) && read.end <= read.createdAt;

function findKnown(
  stored: readonly ReadRecordModel[],
  told: readonly ReadRecordModel[],
): Map<ReadRecordModel, ReadRecordModel> {
  const known = new Map<ReadRecordModel, ReadRecordModel>();
  const free = new Set(stored);
  for (const isSame of COMPARISONS) {
    for (const read of told) {
      const mine = known.has(read) ? undefined : [...free].find((each) => isSame(each, read));
      if (!mine) continue;
      known.set(read, mine);
      free.delete(mine);
    }
  }
  return known;
}

/** Whether neither of the two was over before the other began. An end without a day says nothing of what goes on now. */
function isPossible(mine: ReadRecordModel, told: ReadRecordModel): boolean {
  if (mine.end > 0 && dayOf(told.start) > dayOf(mine.end)) return false;
  if (told.end > 0) return dayOf(told.end) >= dayOf(mine.start);
  return !(isEnded(told.status) && isOpen(mine.status) && mine.start > 0);
}

function joinRead(mine: ReadRecordModel, told: ReadRecordModel): ReadRecordModel {
  // Files know no pauses: a paused reading merely comes with one that says so.
  const { nth, createdAt, updatedAt, readPauseList, ...rest } = told;
  const { status, pageType, totalPage, page, start, end, ...facts } = rest;
  const sessions = [...mine.pageLogList, ...mine.readTimerList].map((log) => dayOf(log.createdAt));
  const hasGoneOn = isEnded(status)
    ? end > 0 && sessions.some((day) => day > dayOf(end))
    : isEnded(mine.status) || mine.readPauseList.length > 0;
  // What the reader has said here since the list came is newer than what that says.
  const isNewer = hasGoneOn || isChangedHere(mine);
  // Maybe with their hours, which files don't know.
  const isStartKnown =
    isSameDay(mine.start, start) || (isNewer && mine.start > 0) || sessions.some((day) => day < dayOf(start));
  const isEndKnown = isSameDay(mine.end, end) || (isNewer && mine.end > 0 && mine.status === status);
  const isCountedAlike = mine.pageType === pageType;
  return new ReadRecordModel({
    ...mine,
    ...factsOf(facts),
    ...(isCountedAlike && factsOf({ totalPage })),
    ...(isCountedAlike && !hasGoneOn && mine.pageLogList.length === 0 && factsOf({ page })),
    ...(!isStartKnown && factsOf({ start })),
    ...(isNewer && factsOf({ star: mine.star, comment: mine.comment })),
    ...(!hasGoneOn && factsOf({ status, end: isEndKnown ? 0 : end })),
  });
}
