import { faCopy, faTrashCan } from "@fortawesome/free-regular-svg-icons";
import { faPause } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import type { Demos } from "../demo";
import { showAppBottomSheet } from "./openSheet";
import { pickMonth } from "./pickMonth";
import { showListPickerSheet } from "./showListPickerSheet";
import { showTimePickerSheet } from "./showTimePickerSheet";
import { showWheelPickerSheet } from "./showWheelPickerSheet";

const shelves = Array.from({ length: 30 }, (_, index) => ({ value: index, title: `Shelf ${index + 1}` }));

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
