import { faCopy, faTrashCan } from "@fortawesome/free-regular-svg-icons";
import { faPause, faPen } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import { DurationParts } from "@/text/durations";
import { isValidNumberRange } from "@/text/fieldRules";
import type { Demos } from "../demo";
import { showAppBottomSheet } from "./openSheet";
import { pickMonth } from "./pickMonth";
import { showColorPickerSheet } from "./showColorPickerSheet";
import { showCommentInputSheet } from "./showCommentInputSheet";
import { showCurrencyPickerSheet } from "./showCurrencyPickerSheet";
import { showDatePickerSheet } from "./showDatePickerSheet";
import { showDurationListSheet } from "./showDurationListSheet";
import { showDurationPickerSheet } from "./showDurationPickerSheet";
import { showFieldListSheet } from "./showFieldListSheet";
import { showListPickerSheet } from "./showListPickerSheet";
import { showTextInputSheet } from "./showTextInputSheet";
import { showTimePickerSheet } from "./showTimePickerSheet";
import { showTypedNumberDeleteConfirmDialog } from "./showTypedNumberDeleteConfirmDialog";
import { showWheelPickerSheet } from "./showWheelPickerSheet";

const shelves = Array.from({ length: 30 }, (_, index) => ({ value: index, title: `Shelf ${index + 1}` }));

const confirmDelete = (mode: string) =>
  showTypedNumberDeleteConfirmDialog({
    title: "Delete the book",
    mode,
    message: "Its notes and readings are deleted, too.",
    messageWithNumber: "Its notes and readings are deleted, too. Type the number to go on.",
  });

/** Each opens a sheet; what it answers is shown below. */
const openers: Record<string, () => Promise<unknown>> = {
  "A sheet": () =>
    showAppBottomSheet<string>(<p style={{ padding: 24 }}>Any content</p>, {
      title: "Filter",
      onConfirm: (sheet) => sheet.close("confirmed"),
    }),
  "Choose a task": () =>
    showListPickerSheet({
      title: "What would you like to do?",
      options: [
        { value: "pause", title: "Pause", subtitle: "The days until you go on do not count.", icon: faPause },
        { value: "copy", title: "Copy", icon: faCopy },
        { value: "delete", title: "Delete this reading", icon: faTrashCan, markColor: "red" },
      ],
    }),
  "Choose a shelf": () => showListPickerSheet({ title: "Shelf", options: shelves, selected: 24 }),
  "Turn a wheel": () =>
    showWheelPickerSheet({
      title: "How do you read it?",
      options: [
        "Paper book",
        "E-book",
        "Audiobook",
        "Borrowed from the library of my old school",
        "Hardcover",
      ],
      selected: 2,
    }),
  "A long wheel": () =>
    showWheelPickerSheet({ title: "Page", options: [...Array(3000).keys()].map(String), selected: 1234 }),
  "A text": () =>
    showTextInputSheet({
      title: "Rename the tag",
      header: "Every book with this tag gets the new name.",
      label: "Tag",
      initialText: "poetry",
      check: (text) => (text.trim() ? undefined : "A tag needs a name."),
    }),
  "A page": () =>
    showTextInputSheet({
      title: "Page",
      emptyText: "0",
      unit: "pages",
      keyboard: "whole",
      footer: (text) => (Number(text) ? `(${Math.round(Number(text) / 3.2)} %)` : null),
      actions: [{ label: "Enter a range", icon: faPen, onTap: () => openers["A range"]!() }],
    }),
  "A range": () =>
    showFieldListSheet({
      title: "Pages",
      fields: [
        { label: "From", initialText: "12", keyboard: "whole" },
        { label: "To", initialText: "", keyboard: "whole" },
      ],
      check: (texts) => (isValidNumberRange(texts) ? undefined : "The last page comes before the first."),
    }),
  "A range of time": () =>
    showDurationListSheet({
      title: "Time",
      entries: [
        { label: "From", initial: DurationParts.ofSeconds(754, "hms") },
        { label: "To", initial: DurationParts.ofSeconds(3754, "hms") },
      ],
    }),
  "A duration": () =>
    showDurationPickerSheet({
      title: "Where are you now?",
      initial: DurationParts.ofSeconds(2710, "hms"),
      end: DurationParts.ofSeconds(5400, "hms"),
      check: (time) => (time.totalSeconds > 5400 ? "The book is shorter than that." : undefined),
    }),
  "A comment": () => showCommentInputSheet({ hint: "What do you think of it now?" }),
  "Delete with a number": () => confirmDelete("withNumber"),
  "Delete without a number": () => confirmDelete("withoutNumber"),
  "A currency": () => showCurrencyPickerSheet({ title: "Currency", selected: "KRW" }),
  "A colour": () => showColorPickerSheet(0xff1e88e5),
  "A date": () =>
    showDatePickerSheet({
      title: "Started on",
      selected: new Date(2026, 4, 9),
      first: new Date(2020, 0),
      last: new Date(2026, 4, 20),
    }),
  "A month": () =>
    pickMonth({ month: new Date(2026, 6), first: new Date(2019, 2), last: new Date(2026, 8, 20) }),
  "A time": () =>
    showTimePickerSheet({ title: "Remind me at", value: new Date(2026, 0, 5, 20, 7), has24Hours: true }),
  "A time before or after noon": () =>
    showTimePickerSheet({ title: "Remind me at", value: new Date(2026, 0, 5, 20, 7), has24Hours: false }),
};

function Sheets() {
  const [answer, setAnswer] = useState("");
  return (
    <div style={{ display: "flex", flexWrap: "wrap", gap: 8 }}>
      {Object.entries(openers).map(([name, open]) => (
        <button
          key={name}
          type="button"
          style={{ padding: 12, borderRadius: 8, background: "var(--card-bg)" }}
          onClick={async () => {
            setAnswer("");
            setAnswer(JSON.stringify(await open()) ?? "nothing");
          }}
        >
          {name}
        </button>
      ))}
      <output style={{ inlineSize: "100%" }}>{answer}</output>
    </div>
  );
}

export const demos: Demos = { Sheets };
