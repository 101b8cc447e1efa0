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

/** The words of a note while they are written, in an element that nothing else draws into. */
export class NoteDocument extends ViewModel<DocumentState> {
  private readonly quill: Quill;
  /** As the editor writes what it was given: the same formats in another order are no change. */
  private readonly firstContent: string;

  constructor(
    private readonly element: HTMLElement,
    content: string,
    { onChange }: { onChange: () => void },
  ) {
    super({ hasFocus: false, formats: {}, canUndo: false, canRedo: false });
    this.quill = new Quill(element, {
      modules: {
        history: { userOnly: true },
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
    this.quill.on("editor-change", () => this.follow());
    element.addEventListener("focusin", () => this.setState({ hasFocus: true }));
    element.addEventListener("focusout", () => this.setState({ hasFocus: false }));
  }

  get content(): string {
    return JSON.stringify(unfoldKept(this.quill.getContents().ops));
  }

  get hasChanged(): boolean {
    return this.content !== this.firstContent;
  }

  get isEmpty(): boolean {
    const text = this.quill.getText();
    return text.trim() === "" && text.length === this.quill.getLength();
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
