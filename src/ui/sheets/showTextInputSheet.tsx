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

interface TextInputOptions {
  title: string;
  /** Above the field: a message, or any element. */
  header?: ReactNode;
  label?: string;
  initialText?: string;
  /** Shown in the empty field, and what it counts as when it is left empty. */
  emptyText?: string;
  /** Stands behind the text. */
  unit?: string;
  keyboard?: Keyboard;
  isCentered?: boolean;
  check?: Check<string>;
  /** Stands under the field, and follows what is typed. */
  footer?: (text: string) => ReactNode;
  actions?: readonly SheetAction[];
  confirmLabel?: string;
}

export function TextInputSheet(props: TextInputOptions) {
  const { title, header, label = "", emptyText = "", unit, keyboard = "text", isCentered } = props;
  const [typed, setTyped] = useState(props.initialText ?? "");
  const text = typed || emptyText;
  const [error, submit] = useCheckedResult(text, props.check);
  const field = useFocusOnceShown();
  return (
    <SheetFrame
      title={title}
      topActions={props.actions && <SheetActions actions={props.actions} />}
      onConfirm={submit}
      confirmLabel={props.confirmLabel}
    >
      {typeof header === "string" ? <p className={styles.message}>{header}</p> : header}
      <div className={styles.fields}>
        <LabelledTextField
          {...keyboards[keyboard]}
          ref={field}
          label={label}
          aria-label={label || title}
          value={typed}
          placeholder={emptyText || undefined}
          suffix={unit && <span>{unit}</span>}
          style={{ textAlign: isCentered ? "center" : undefined }}
          enterKeyHint="done"
          autoComplete="off"
          onFocus={(event) => keyboard !== "text" && event.currentTarget.select()}
          onChange={setTyped}
          onSubmit={submit}
        />
        {props.footer?.(text)}
        {error && <SheetError>{error}</SheetError>}
      </div>
    </SheetFrame>
  );
}

/** Asks for one line of text. Resolves with it once it is confirmed and passes the check. */
export function showTextInputSheet(options: TextInputOptions): Promise<string | undefined> {
  return openSheet<string>(<TextInputSheet {...options} />).result;
}
