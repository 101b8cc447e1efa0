/*
 * Shows a sheet with one text field per entry and hands the entered texts back in the order of the
 * entries. What is typed lives in one array in state, and a second array derived from it on each
 * render is what the check, the footers and the result see. Confirming, from the frame or from the
 * last field, runs the check and closes the sheet only if it finds nothing wrong. The texts are
 * not parsed here, so rules about their values belong in the check.
 */
import { type ReactNode, useState } from "react";
import { type Keyboard, keyboards } from "../fields/keyboards";
import { LabelledTextField } from "../fields/LabelledTextField";
import { useFocusOnceShown } from "../fields/useFocusOnceShown";
import { openSheet } from "./openSheet";
import { type SheetAction, SheetActions } from "./SheetActions";
import { SheetError } from "./SheetError";
import { SheetFrame } from "./SheetFrame";
import styles from "./sheetContent.module.css";
import { type Check, useCheckedResult } from "./useCheckedResult";

interface NumberField {
  /**
   * Also the React key of its row, so labels within one sheet must differ.
   */
  label: string;
  initialText: string;
  keyboard: Keyboard;
}

interface FieldListOptions {
  title: string;
  fields: readonly NumberField[];
  check?: Check<string[]>;
  /** Stands under each field, and follows what is typed there. */
  footer?: (text: string) => ReactNode;
  actions?: readonly SheetAction[];
}

function FieldListSheet({ title, fields, check, footer, actions }: FieldListOptions) {
  const [typed, setTyped] = useState(fields.map((field) => field.initialText));
  // State keeps the empty string, so a field can be cleared and show its placeholder. Typing "12"
  // and clearing the second field gives ["12", "0"].
  const texts = typed.map((text) => text || "0");
  const [error, submit] = useCheckedResult(texts, check);
  const firstField = useFocusOnceShown();
  return (
    <SheetFrame title={title} topActions={actions && <SheetActions actions={actions} />} onConfirm={submit}>
      <div className={styles.fields}>
        {fields.map(({ label, keyboard }, index) => (
          <div key={label}>
            <LabelledTextField
              {...keyboards[keyboard]}
              ref={index === 0 ? firstField : undefined}
              label={label}
              value={typed[index]}
              placeholder="0"
              enterKeyHint={index < fields.length - 1 ? "next" : "done"}
              autoComplete="off"
              onFocus={(event) => event.currentTarget.select()}
              onChange={(text) => setTyped(typed.with(index, text))}
              onSubmit={index < fields.length - 1 ? undefined : submit}
            />
            {footer?.(texts[index]!)}
          </div>
        ))}
        {error && <SheetError>{error}</SheetError>}
      </div>
    </SheetFrame>
  );
}

/** Asks for several numbers, such as a range of pages. Resolves with their texts, "0" for an empty field. */
export function showFieldListSheet(options: FieldListOptions): Promise<string[] | undefined> {
  return openSheet<string[]>(<FieldListSheet {...options} />).result;
}
