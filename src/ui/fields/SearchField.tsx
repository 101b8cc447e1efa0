import { faCircleXmark, faMagnifyingGlass } from "@fortawesome/free-solid-svg-icons";
import { type ComponentProps, useEffect, useEffectEvent, useRef, useState } from "react";
import { lookupText } from "@/text/texts";
import { IconTapButton } from "../buttons/IconTapButton";
import { TapArea } from "../buttons/TapArea";
import { Icon } from "../icons/Icon";
import { isComposing } from "./isComposing";
import { keepFocus } from "./keepFocus";
import styles from "./SearchField.module.css";

interface SearchFieldProps extends Pick<ComponentProps<"input">, "autoFocus" | "enterKeyHint"> {
  /** Shown while it is empty; also its name for a screen reader. */
  hint: string;
  initialQuery?: string;
  /** Whether `onSubmit` hears of the initial query once the field is shown. */
  submitsInitialQuery?: boolean;
  onChange?: (query: string) => void;
  onSubmit?: (query: string) => void;
  className?: string;
}

/** The search box. While the reader types in it, "Cancel" beside it puts the keyboard away; the query stays. */
export function SearchField(props: SearchFieldProps) {
  const {
    hint,
    initialQuery = "",
    submitsInitialQuery = true,
    onChange,
    onSubmit,
    className = "",
    ...attributes
  } = props;
  const input = useRef<HTMLInputElement>(null);
  const [query, setQuery] = useState(initialQuery);

  const submitInitialQuery = useEffectEvent(() => {
    if (submitsInitialQuery && initialQuery) onSubmit?.(initialQuery);
  });
  useEffect(() => {
    const timer = setTimeout(() => submitInitialQuery());
    return () => clearTimeout(timer);
  }, []);

  function change(next: string): void {
    setQuery(next);
    onChange?.(next);
  }

  function clear(): void {
    change("");
    input.current!.focus();
  }

  return (
    <search className={`${styles.search} ${className}`} onMouseDown={keepFocus}>
      <label className={styles.box}>
        <Icon className={styles.sign} icon={faMagnifyingGlass} size={16} />
        <input
          enterKeyHint="search"
          {...attributes}
          ref={input}
          type="search"
          // The hint goes the way of the page.
          dir={query ? "auto" : undefined}
          className={styles.input}
          aria-label={hint}
          placeholder={hint}
          autoCapitalize="none"
          autoComplete="off"
          value={query}
          onChange={(event) => change(event.target.value)}
          onKeyDown={(event) => {
            if (event.key !== "Enter" || isComposing(event.nativeEvent)) return;
            // What was found lies under the keyboard.
            event.currentTarget.blur();
            onSubmit?.(query);
          }}
        />
        {query && (
          <IconTapButton
            className={styles.clear}
            icon={faCircleXmark}
            label={lookupText("clear")}
            padding={8}
            onTap={clear}
          />
        )}
      </label>
      <TapArea className={styles.cancel} onTap={() => input.current!.blur()}>
        {lookupText("cancel")}
      </TapArea>
    </search>
  );
}
