import { createElement } from "react";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { NoteDocument } from "@/notes/editor/NoteDocument";
import { NoteText } from "@/notes/text/NoteText";
import { EventStream } from "@/platform/EventStream";
import { register } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import type { SettingsRepo } from "@/storage/single/SettingsRepo";
import { RandomSource } from "../sample/randomSource";
import { sampleText } from "../sample/sampleTexts";
import { fastest, timed } from "./timing";
import "@/ui/theme/tokens.css";

register(SettingsBloc, () => new SettingsBloc({ changes: new EventStream() } as SettingsRepo));

const place = document.getElementById("root")!;
const random = new RandomSource(1);

/** As a reader writes: some words are marked, some lines are a list. */
function sampleNote(lines: number, sentences = 2): string {
  const operations = Array.from({ length: lines }, (_, index) => [
    { insert: sampleText(random, sentences) },
    { insert: "marked", attributes: { highlight: 0x4dffeb3b, bold: true } },
    { insert: "\n", ...(index % 5 === 4 && { attributes: { list: "bullet" } }) },
  ]);
  return JSON.stringify(operations.flat());
}

const parts = {
  /** The words of as many notes as a first page has, layout included. */
  async drawTexts(): Promise<number> {
    const notes = Array.from({ length: 20 }, () => sampleNote(6));
    const [time] = await fastest(10, async () => {
      const root = createRoot(place);
      const drawn = await timed(async () => {
        flushSync(() =>
          root.render(notes.map((content) => createElement(NoteText, { key: content, content }))),
        );
        place.getBoundingClientRect();
      });
      root.unmount();
      return drawn;
    });
    return time!;
  },

  /** The editor with a very long note, until it is there, and until a letter that is typed is there. */
  async write(): Promise<{ open: number; type: number }> {
    const content = sampleNote(400, 5);
    let type = Number.POSITIVE_INFINITY;
    const [open] = await fastest(5, async () => {
      const element = place.appendChild(document.createElement("div"));
      let note: NoteDocument;
      const opened = await timed(async () => {
        note = new NoteDocument(element, content, { onChange() {}, onPictures() {} });
        place.getBoundingClientRect();
      });
      note!.focus();
      const typed = await timed(async () => {
        document.execCommand("insertText", false, "a");
        // The editor hears of it in a step of its own.
        await Promise.resolve();
        place.getBoundingClientRect();
      });
      type = Math.min(type, typed);
      note!.dispose();
      element.remove();
      return opened;
    });
    return { open: open!, type };
  },
};

declare global {
  /** What the measuring program reaches from outside the page. */
  var benchNotes: typeof parts;
}

globalThis.benchNotes = parts;
