// biome-ignore-all lint/complexity/noThisInStatic: the editor asks the class at hand for its tag and its name
import Block from "quill/blots/block";
import Embed from "quill/blots/embed";
import Quill, { Delta, Parchment, type Range } from "quill/core";
import Blockquote from "quill/formats/blockquote";
import Bold from "quill/formats/bold";
import CodeBlock from "quill/formats/code";
import Header from "quill/formats/header";
import Italic from "quill/formats/italic";
import Link from "quill/formats/link";
import ListItem from "quill/formats/list";
import Strike from "quill/formats/strike";
import Underline from "quill/formats/underline";
import Clipboard from "quill/modules/clipboard";
import { cssColor } from "@/model/settings/colors";

const { Attributor, Scope } = Parchment;

/** Each line runs in the direction of its own script. */
class NoteLine extends Block {
  static override create(value?: unknown) {
    return withOwnDirection(super.create(value) as HTMLElement);
  }
}

class NoteHeader extends Header {
  static override tagName = ["H1", "H2", "H3"];

  static override create(value?: unknown) {
    return withOwnDirection(super.create(value) as HTMLElement);
  }
}

class NoteQuote extends Blockquote {
  static override create(value?: unknown) {
    return withOwnDirection(super.create(value) as HTMLElement);
  }
}

class NoteListItem extends ListItem {
  static override create(value: string) {
    return withOwnDirection(super.create(value) as HTMLElement);
  }
}

function withOwnDirection(line: HTMLElement): HTMLElement {
  line.dir = "auto";
  return line;
}

/** The marker's colour, as notes store it. */
class Highlight extends Attributor {
  override add(node: HTMLElement, value: number): boolean {
    node.style.setProperty("--highlight", cssColor(value));
    return super.add(node, value);
  }

  override remove(node: HTMLElement): void {
    node.style.removeProperty("--highlight");
    super.remove(node);
  }

  override value(node: HTMLElement): number | undefined {
    return Number(super.value(node)) || undefined;
  }
}

/** An object of an older note that is carried along; see `keptFormats`. */
class KeptObject extends Embed {
  static override blotName = "kept-object";
  static override tagName = "SPAN";
  static override className = "kept-object";

  static override create(value: string) {
    const node = super.create(value) as HTMLElement;
    node.dataset.kept = value;
    return node;
  }

  static override value(node: HTMLElement) {
    return node.dataset.kept;
  }
}

/** In pieces of text that look the same throughout. */
const LONG_PAGE = 1000;

class NoteClipboard extends Clipboard {
  /** The editor puts a change in piece by piece, which takes seconds for a long page. Such a one goes in as a document. */
  override onPaste(range: Range, content: { text?: string; html?: string }): void {
    const { editor } = this.quill;
    const { applyDelta } = editor;
    editor.applyDelta = (change) => {
      if (change.ops.length < LONG_PAGE) return applyDelta.call(editor, change);
      const pasted = new Delta(change.filter(({ insert }) => insert !== undefined));
      const inserted = editor.insertContents(range.index, pasted);
      return inserted.compose(editor.deleteText(range.index + pasted.length(), range.length));
    };
    try {
      super.onPaste(range, content);
    } finally {
      editor.applyDelta = applyDelta;
    }
  }

  override normalizeHTML(page: Document): void {
    // Lists of word processors are told by styles that the browser doesn't know.
    super.normalizeHTML(page);
    for (const element of page.querySelectorAll("script, noscript, template, iframe, object, colgroup"))
      element.remove();
    // Our content policy switches off the styles of the parsed page, and with them what other programs set in bold.
    for (const element of page.querySelectorAll<HTMLElement>("[style]"))
      element.style.cssText = element.getAttribute("style")!;
    for (const link of page.querySelectorAll("a"))
      if (!/^(https?|mailto):/i.test(link.getAttribute("href") ?? "")) link.removeAttribute("href");
  }
}

Quill.register(
  {
    "blots/block": NoteLine,
    "modules/clipboard": NoteClipboard,
    "formats/bold": Bold,
    "formats/italic": Italic,
    "formats/underline": Underline,
    "formats/strike": Strike,
    "formats/link": Link,
    "formats/highlight": new Highlight("highlight", "data-highlight", { scope: Scope.INLINE }),
    "formats/header": NoteHeader,
    "formats/list": NoteListItem,
    "formats/blockquote": NoteQuote,
    "formats/code-block": CodeBlock,
    "formats/direction": new Attributor("direction", "data-direction", { scope: Scope.BLOCK }),
    "formats/kept": new Attributor("kept", "data-kept-formats", { scope: Scope.INLINE }),
    "formats/kept-line": new Attributor("kept-line", "data-kept-line", { scope: Scope.BLOCK }),
    "formats/kept-object": KeptObject,
  },
  true,
);

export { Quill };
