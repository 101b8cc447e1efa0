import { faXmark } from "@fortawesome/free-solid-svg-icons";
import {
  type ComponentProps,
  type CSSProperties,
  type ReactNode,
  type Ref,
  useId,
  useRef,
  useState,
} from "react";
import { lookupText } from "@/text/texts";
import { IconTapButton } from "../buttons/IconTapButton";
import { focusNextField } from "./focusNextField";
import { isComposing } from "./isComposing";
import { keepFocus } from "./keepFocus";
import styles from "./LabelledTextField.module.css";

type InputProps = Omit<
  ComponentProps<"input">,
  "value" | "defaultValue" | "onChange" | "onSubmit" | "prefix" | "className" | "id" | "ref"
>;

/** All that is not named here goes to the input itself: `type`, `inputMode`, `enterKeyHint`, `autoFocus` ... */
export interface LabelledTextFieldProps extends InputProps {
  /** Empty where something above it names several fields; then give an `aria-label`. */
  label: string;
  /** Without it the field keeps its text itself, beginning with `initialText`. */
  value?: string;
  initialText?: string;
  /** Hears of every change, also when the field was cleared. */
  onChange?: (text: string) => void;
  /** The enter key. Without it that key puts the keyboard away, or with `enterKeyHint="next"` leads on. */
  onSubmit?: (text: string) => void;
  /** Typed or pasted text that it does not match stays out. Signs can always be taken away. */
  accepts?: RegExp;
  /** Stand before and after the text: an `Icon`, an `IconTapButton`, a few signs. */
  prefix?: ReactNode;
  suffix?: ReactNode;
  /** Shows a button that clears the field, in the place of the suffix, while it holds text. */
  isClearable?: boolean;
  /** "none" for no band. */
  bandColor?: string;
  className?: string;
  ref?: Ref<HTMLInputElement>;
}

/** Whether signs were taken away, and nothing came in their place. */
function isShortened(text: string, next: string): boolean {
  const kept = next.split("").findIndex((sign, index) => sign !== text[index]);
  return next.length < text.length && (kept < 0 || text.endsWith(next.slice(kept)));
}

/** One line of text on a band. */
export function LabelledTextField(props: LabelledTextFieldProps) {
  const {
    label,
    value,
    initialText = "",
    onChange,
    onSubmit,
    accepts,
    prefix,
    suffix,
    isClearable,
    bandColor = "var(--line)",
    className = "",
    ref,
    onKeyDown,
    ...input
  } = props;
  const id = useId();
  const field = useRef<HTMLDivElement>(null);
  const [ownText, setOwnText] = useState(initialText);
  const text = value ?? ownText;

  function change(next: string): void {
    if (accepts && !accepts.test(next) && !isShortened(text, next)) return;
    setOwnText(next);
    onChange?.(next);
  }

  function clear(): void {
    change("");
    field.current!.querySelector("input")!.focus();
  }

  return (
    <div ref={field} className={`${styles.field} ${className}`} data-has-prefix={Boolean(prefix)}>
      {label && (
        <label className={styles.label} htmlFor={id}>
          {label}
        </label>
      )}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: it only keeps the focus where it is */}
      <div className={styles.band} style={{ "--band": bandColor } as CSSProperties} onMouseDown={keepFocus}>
        {prefix}
        <input
          type="text"
          dir="auto"
          autoCapitalize="sentences"
          // By its placeholder the styles know an empty field, in which the label lies.
          placeholder=" "
          {...input}
          ref={ref}
          id={id}
          className={styles.input}
          value={text}
          onChange={(event) => change(event.target.value)}
          onKeyDown={(event) => {
            onKeyDown?.(event);
            if (event.key !== "Enter" || isComposing(event.nativeEvent)) return;
            // Else the same stroke answers the question that comes up next.
            event.preventDefault();
            if (onSubmit) onSubmit(text);
            else if (input.enterKeyHint === "next") focusNextField(event.currentTarget);
            else event.currentTarget.blur();
          }}
        />
        {isClearable && text ? (
          <IconTapButton
            icon={faXmark}
            label={lookupText("clear")}
            size={16}
            color="var(--text-faint)"
            onTap={clear}
          />
        ) : (
          suffix
        )}
      </div>
    </div>
  );
}
