import { type FocusEvent, type KeyboardEvent, useId, useRef, useState } from "react";
import { SuggestionListPanel } from "../layout/SuggestionListPanel";
import styles from "./AutocompleteField.module.css";
import { isComposing } from "./isComposing";
import { LabelledTextField, type LabelledTextFieldProps } from "./LabelledTextField";

interface AutocompleteFieldProps extends Omit<LabelledTextFieldProps, "ref" | "initialText" | "onSelect"> {
  value: string;
  onChange: (text: string) => void;
  suggestions: readonly string[];
  /** The reader took a suggestion; `onChange` heard of it too. */
  onSelect?: (suggestion: string) => void;
  /** Gives every suggestion a button that takes it out of the list. */
  onDelete?: (suggestion: string) => void;
}

/** More than anybody looks through: typing on is faster. */
const MOST_SHOWN = 100;

function suggestionsFor(text: string, suggestions: readonly string[]): string[] {
  const typed = text.toLowerCase();
  return suggestions.filter((each) => {
    const suggestion = each.toLowerCase();
    return suggestion.includes(typed) && suggestion !== typed;
  });
}

/** A text field that offers what was entered before. */
export function AutocompleteField(props: AutocompleteFieldProps) {
  const { suggestions, onSelect, onDelete, ...field } = props;
  const input = useRef<HTMLInputElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const listId = useId();

  // A form has many of these fields, and a reader thousands of names.
  const fitting = isOpen ? suggestionsFor(field.value, suggestions) : [];

  function take(suggestion: string): void {
    field.onChange(suggestion);
    onSelect?.(suggestion);
    input.current!.focus();
    setIsOpen(false);
  }

  function leave(event: FocusEvent): void {
    if (!event.currentTarget.contains(event.relatedTarget)) setIsOpen(false);
  }

  /** Up and down lead through the suggestions, Escape puts them away. */
  function moveByKey(event: KeyboardEvent<HTMLElement>): void {
    const step = { ArrowDown: 1, ArrowUp: -1, Escape: 0 }[event.key];
    if (step === undefined || fitting.length === 0 || isComposing(event.nativeEvent)) return;
    event.preventDefault();
    if (!step) setIsOpen(false);
    const stops = [...event.currentTarget.querySelectorAll<HTMLElement>("input, [role=option]")];
    stops[step && stops.indexOf(document.activeElement as HTMLElement) + step]?.focus();
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the keys are those of the field inside
    <div className={styles.place} onBlur={leave} onKeyDown={moveByKey}>
      <LabelledTextField
        autoComplete="off"
        {...field}
        ref={input}
        role="combobox"
        aria-autocomplete="list"
        aria-expanded={fitting.length > 0}
        aria-controls={listId}
        onFocus={() => setIsOpen(true)}
        onChange={(text) => {
          field.onChange(text);
          setIsOpen(true);
        }}
      />
      {fitting.length > 0 && (
        <div className={styles.panel}>
          <SuggestionListPanel
            id={listId}
            label={field.label}
            texts={fitting.slice(0, MOST_SHOWN)}
            onSelect={take}
            onDelete={onDelete}
          />
        </div>
      )}
    </div>
  );
}
