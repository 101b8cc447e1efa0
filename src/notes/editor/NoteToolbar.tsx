import {
  faArrowRotateLeft,
  faArrowRotateRight,
  faBold,
  faChevronLeft,
  faCode,
  faHeading,
  faHighlighter,
  faItalic,
  faListOl,
  faListUl,
  faQuoteLeft,
  faStrikethrough,
  faTextSlash,
  faUnderline,
  type IconDefinition,
} from "@fortawesome/free-solid-svg-icons";
import { type ReactNode, useState } from "react";
import { cssColor } from "@/model/settings/colors";
import type { TextKeyIn } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { keepFocus } from "@/ui/fields/keepFocus";
import { Icon } from "@/ui/icons/Icon";
import { useViewModelState } from "@/ui/useViewModel";
import { HIGHLIGHTS } from "../text/highlights";
import type { NoteDocument } from "./NoteDocument";
import styles from "./NoteToolbar.module.css";

type ToolName = TextKeyIn<"notes.editor">;

/** Formats that are on or off, in the order of the bar. */
const WORD_TOOLS = [
  ["bold", faBold],
  ["italic", faItalic],
  ["underline", faUnderline],
  ["strike", faStrikethrough],
] as const;

const LINE_TOOLS = [
  ["ordered", faListOl, "list", "ordered"],
  ["bullet", faListUl, "list", "bullet"],
  ["code", faCode, "code-block", true],
  ["quote", faQuoteLeft, "blockquote", true],
] as const;

const HIGHLIGHT_NAMES = ["yellow", "blue", "red"] as const;

/** What can be done with the selected words, while the reader writes. Its taps leave the keyboard open. */
export function NoteToolbar({ document }: { document: NoteDocument }) {
  const { hasFocus, formats, canUndo, canRedo } = useViewModelState(document);
  const [shown, show] = useState<"highlight" | "header">();

  function choose(format: string, value: unknown): void {
    document.toggle(format, value);
    show(undefined);
  }

  if (!hasFocus) return null;
  return (
    <div
      className={styles.bar}
      role="toolbar"
      aria-label={translate("notes.editor.title")}
      onMouseDown={keepFocus}
    >
      {shown && <Tool name="back" icon={faChevronLeft} onTap={() => show(undefined)} />}
      {shown === "highlight" &&
        HIGHLIGHTS.map((color, index) => (
          <Tool
            key={color}
            name={HIGHLIGHT_NAMES[index]!}
            isOn={formats.highlight === color}
            onTap={() => choose("highlight", color)}
          >
            <span className={styles.color} style={{ background: cssColor(color | 0xff000000) }} />
          </Tool>
        ))}
      {shown === "header" &&
        ([1, 2, 3] as const).map((level) => (
          <Tool
            key={level}
            name={`header${level}`}
            isOn={formats.header === level}
            onTap={() => choose("header", level)}
          >
            <span className={styles.level}>H{level}</span>
          </Tool>
        ))}
      {!shown && (
        <>
          <Tool name="undo" icon={faArrowRotateLeft} isIdle={!canUndo} onTap={() => document.undo()} />
          <Tool name="redo" icon={faArrowRotateRight} isIdle={!canRedo} onTap={() => document.redo()} />
          {WORD_TOOLS.map(([name, icon]) => (
            <Tool
              key={name}
              name={name}
              icon={icon}
              isOn={Boolean(formats[name])}
              onTap={() => document.toggle(name)}
            />
          ))}
          <Tool
            name="highlight"
            icon={faHighlighter}
            isOn={"highlight" in formats}
            onTap={() => show("highlight")}
          />
          <Tool name="header" icon={faHeading} isOn={"header" in formats} onTap={() => show("header")} />
          {LINE_TOOLS.map(([name, icon, format, value]) => (
            <Tool
              key={name}
              name={name}
              icon={icon}
              isOn={formats[format] === value}
              onTap={() => document.toggle(format, value)}
            />
          ))}
          <Tool name="plain" icon={faTextSlash} onTap={() => document.clearFormats()} />
        </>
      )}
    </div>
  );
}

interface ToolProps {
  name: ToolName;
  icon?: IconDefinition;
  children?: ReactNode;
  /** Whether the format is set where the cursor is. */
  isOn?: boolean;
  /** There is nothing that it could do now. */
  isIdle?: boolean;
  onTap: () => void;
}

function Tool({ name, icon, children, isOn, isIdle, onTap }: ToolProps) {
  return (
    <TapArea
      className={styles.tool}
      aria-label={translate(`notes.editor.${name}`)}
      aria-pressed={isOn}
      aria-disabled={isIdle}
      onTap={onTap}
    >
      {icon ? <Icon icon={icon} size={16} /> : children}
    </TapArea>
  );
}
