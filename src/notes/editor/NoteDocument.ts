import { Delta } from "quill/core";
import { isSameValue } from "@/model/isSameValue";
import type { JsonMap } from "@/model/JsonMap";
import { parseOperations, plainTextContent } from "@/model/notes/noteContent";
import { ViewModel } from "@/state/ViewModel";
import { foldKept, unfoldKept } from "./keptFormats";
import { markLineDirections } from "./lineDirections";
import { Quill } from "./noteFormats";

interface DocumentState {
  hasFocus: boolean;
  /** What is set where the cursor is. */
  formats: JsonMap;
  canUndo: boolean;
  canRedo: boolean;
}

const PICTURES = ["png", "jpeg", "webp", "gif", "avif", "bmp"].map((type) => `image/${type}`);

export interface DocumentEvents {
  onChange: () => void;
  /** The reader has pasted pictures, or dropped them here. */
  onPictures: (pictures: File[]) => void;
}

/** The words of a note while they are written, in an element that nothing else draws into. */
export class NoteDocument extends ViewModel<DocumentState> {
  private readonly quill: Quill;
  /** As the editor writes what it was given: the same formats in another order are no change. */
  private readonly firstContent: string;

  constructor(
    private readonly element: HTMLElement,
    content: string,
    { onChange, onPictures }: DocumentEvents,
  ) {
    super({ hasFocus: false, formats: {}, canUndo: false, canRedo: false });
    this.quill = new Quill(element, {
      modules: {
        history: { userOnly: true },
        uploader: { mimetypes: PICTURES, handler: (_: unknown, files: File[]) => onPictures(files) },
        // There are no nested lists.
        keyboard: { bindings: { indent: null, outdent: null } },
      },
    });
    this.load(content);
    this.firstContent = this.content;
    this.quill.on("text-change", () => {
      markLineDirections(this.quill);
      onChange();
    });
    element.addEventListener("compositionupdate", onChange);
    this.quill.on("editor-change", () => this.follow());
    element.addEventListener("focusin", () => this.setState({ hasFocus: true }));
    element.addEventListener("focusout", () => this.setState({ hasFocus: false }));
  }

  get content(): string {
    return JSON.stringify(unfoldKept(this.contents().ops));
  }

  get hasChanged(): boolean {
    return this.content !== this.firstContent;
  }

  get isEmpty(): boolean {
    return this.contents().ops.every(({ insert }) => typeof insert === "string" && insert.trim() === "");
  }

  /** Puts the cursor where one goes on writing. */
  focus(): void {
    this.quill.root.focus({ preventScroll: true });
    this.quill.setSelection(this.quill.getText().trimEnd().length, "silent");
  }

  /** Text that is still being composed is no part of the document: takes the focus away, and with it what is open. */
  async endComposing(): Promise<void> {
    if (!this.quill.composition.isComposing) return;
    this.quill.blur();
    // The editor takes the text over in a step of its own.
    await Promise.resolve();
    await Promise.resolve();
  }

  /** Adds text as a new paragraph. */
  append(text: string): void {
    if (this.isEmpty) this.quill.setContents([{ insert: `${text}\n` }], "user");
    else this.quill.insertText(this.quill.getLength(), `${text}\n`, "user");
  }

  /** Sets a format for the selected words or lines, or takes it away where it is set already. */
  toggle(name: string, value: unknown = true): void {
    const isSet = isSameValue(this.state.formats[name], value);
    this.quill.format(name, isSet ? false : value, "user");
  }

  clearFormats(): void {
    const range = this.quill.getSelection(true);
    if (range) this.quill.removeFormat(range.index, range.length, "user");
  }

  undo(): void {
    this.quill.history.undo();
  }

  redo(): void {
    this.quill.history.redo();
  }

  override dispose(): void {
    super.dispose();
    this.element.replaceChildren();
  }

  /** What is still being composed, such as a Japanese phrase, stands only in its line's element. */
  private contents(): Delta {
    const contents = this.quill.getContents();
    const { anchorNode } = getSelection() ?? {};
    const isComposing = this.quill.composition.isComposing && anchorNode;
    const line = isComposing && this.quill.getLines().find(({ domNode }) => domNode.contains(anchorNode));
    if (!line) return contents;
    const start = this.quill.getIndex(line);
    const before = this.quill.getText(start, line.length() - 1);
    // Objects among the words have no letters to count.
    if (before.length < line.length() - 1) return contents;
    const now = line.domNode.textContent!.replaceAll("\ufeff", "");
    const change = new Delta().insert(before).diff(new Delta().insert(now));
    return contents.compose(new Delta().retain(start).concat(change));
  }

  private load(content: string): void {
    const operations = parseOperations(content) ?? parseOperations(plainTextContent(content));
    this.quill.setContents(foldKept(operations ?? []), "silent");
    markLineDirections(this.quill);
    this.quill.history.clear();
  }

  private follow(): void {
    const { undo, redo } = this.quill.history.stack;
    // Not `getFormat()` alone: it would open the keyboard.
    const range = this.quill.hasFocus() ? this.quill.getSelection() : null;
    const state = {
      formats: range ? this.quill.getFormat(range) : {},
      canUndo: undo.length > 0,
      canRedo: redo.length > 0,
    };
    const { hasFocus, ...before } = this.state;
    if (!isSameValue(state, before)) this.setState(state);
  }
}
