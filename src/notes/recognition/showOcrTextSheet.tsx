/*
 * Shows recognised text in a sheet where its joints, the hyphens or spaces left at line breaks,
 * are buttons that remove them. A removal appends a new result to a list of steps and undo drops
 * the last one, so the text on show is always that of the last step. Confirming closes the sheet
 * with this text; the other action closes it without a value, which the caller gets as undefined.
 */
import { faRotateLeft, type IconDefinition } from "@fortawesome/free-solid-svg-icons";
import { Fragment, useState } from "react";
import { type OcrTextResult, removeJoint } from "@/model/notes/ocrText";
import { lookupText, translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { Icon } from "@/ui/icons/Icon";
import { useOverlay } from "@/ui/navigation/useRoute";
import { openSheet } from "@/ui/sheets/openSheet";
import { SheetFrame } from "@/ui/sheets/SheetFrame";
import { SheetTopAction } from "@/ui/sheets/SheetTopAction";
import styles from "./showOcrTextSheet.module.css";

interface OtherAction {
  icon: IconDefinition;
  label: string;
}

/** Shows the chosen words as one text. Resolves with it when the reader takes it. */
export function showOcrTextSheet(built: OcrTextResult, other: OtherAction): Promise<string | undefined> {
  return openSheet<string>(<OcrTextSheet built={built} other={other} />).result;
}

function OcrTextSheet({ built, other }: { built: OcrTextResult; other: OtherAction }) {
  const sheet = useOverlay<string>();
  // Never empty: it starts with the built result, and undo is only offered from two steps on. That
  // is why the last step can be taken without a check.
  const [steps, setSteps] = useState([built]);
  const { text, joints, lineBreakStyle } = steps.at(-1)!;
  const name = lineBreakStyle === "hyphenated" ? "tapHyphenToRemove" : "tapSpaceToRemove";
  const removeText = translate(`notes.ocr.${name}`);
  return (
    <SheetFrame
      title={joints.length > 0 || steps.length > 1 ? removeText : ""}
      confirmLabel={lookupText("useIt")}
      onConfirm={() => sheet.close(text)}
      topActions={<SheetTopAction icon={other.icon} label={other.label} onTap={() => sheet.close()} />}
    >
      {steps.length > 1 && (
        <TapArea className={styles.undo} onTap={() => setSteps(steps.slice(0, -1))}>
          <Icon icon={faRotateLeft} size={16} />
          {lookupText("undo")}
        </TapArea>
      )}
      <p dir="auto" className={styles.text}>
        {piecesBetween(text, joints).map(({ piece, joint }) => (
          <Fragment key={joint}>
            {piece}
            {joint < text.length && (
              <button
                type="button"
                className={styles.joint}
                aria-label={removeText}
                onClick={() => setSteps([...steps, removeJoint(steps.at(-1)!, joint)])}
              >
                {text[joint] === " " ? "\u00a0" : text[joint]}
              </button>
            )}
          </Fragment>
        ))}
      </p>
    </SheetFrame>
  );
}

/** The text up to each joint, and the rest. */
function piecesBetween(text: string, joints: readonly number[]): { piece: string; joint: number }[] {
  // Each piece starts one past the joint before it, since a joint's own character goes on its
  // button. "ab cd" with joints [2] gives "ab" with joint 2 and "cd" with joint 5; 5 is the text's
  // length, so no button follows. The joints must be in rising order.
  let start = 0;
  return [...joints, text.length].map((joint) => {
    const piece = text.slice(start, joint);
    start = joint + 1;
    return { piece, joint };
  });
}
