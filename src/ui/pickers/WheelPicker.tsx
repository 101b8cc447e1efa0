import {
  type CSSProperties,
  type KeyboardEvent,
  type MouseEvent,
  type ReactNode,
  useDeferredValue,
  useEffect,
  useId,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from "react";
import styles from "./WheelPicker.module.css";

interface WheelPickerProps {
  /** What is chosen here, for a screen reader. */
  label: string;
  options: readonly ReactNode[];
  /** Where the wheel stands when it is first shown. */
  initialIndex: number;
  /** Hears of each option that comes into the middle while the wheel turns. */
  onChange?: (index: number) => void;
  /** Hears only of the one that it stops at. */
  onSettle?: (index: number) => void;
  /** The enter key, where a sheet is about this wheel: the wheel has the focus from the start. */
  onSubmit?: () => void;
  className?: string;
}

const STOPPED_AFTER = 150;
const ROWS_IN_VIEW = 5;

/** Options on a wheel that the finger turns; the one in the middle is chosen. */
export function WheelPicker(props: WheelPickerProps) {
  const { label, options, initialIndex, onChange, onSettle, onSubmit, className = "" } = props;
  const id = useId();
  const wheel = useRef<HTMLDivElement>(null);
  const settling = useRef<ReturnType<typeof setTimeout>>(undefined);
  const last = options.length - 1;
  const [index, setIndex] = useState(Math.min(Math.max(initialIndex, 0), last));

  // A thick book has a thousand rows: those in view are shown before the others are there.
  const isWhole = useDeferredValue(true, false);
  const [isTurnedEarly, setTurnedEarly] = useState(false);
  // WebKit holds on to the number of a row, and would turn the wheel when others come before it: nothing snaps until they are there.
  // A wheel that runs by then snaps when it rests, since an iPhone decides where it stops when the finger lets go.
  const snaps = isWhole && !isTurnedEarly;
  const first = isWhole ? 0 : Math.max(index - ROWS_IN_VIEW, 0);
  const end = isWhole ? options.length : index + ROWS_IN_VIEW;

  const rowHeight = () => wheel.current!.scrollHeight / (last + ROWS_IN_VIEW);
  // On an iPhone, a finger pulls a wheel beyond its ends.
  const indexInView = () => Math.max(Math.min(Math.round(wheel.current!.scrollTop / rowHeight()), last), 0);
  const turnTo = (to: number, behavior?: ScrollBehavior) => {
    wheel.current!.scrollTo({ top: to * rowHeight(), behavior });
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: only where it starts
  useLayoutEffect(() => {
    turnTo(index, "instant");
    if (onSubmit) wheel.current!.focus({ preventScroll: true });
  }, []);

  // While a style sheet loads, WebKit leaves new rows out, and turns the wheel to those it has, unless something asks for its height.
  // biome-ignore lint/correctness/useExhaustiveDependencies: when rows come before the others
  useLayoutEffect(() => void rowHeight(), [first]);

  useEffect(() => () => clearTimeout(settling.current), []);

  // A wheel may have thousands of rows, which are not drawn anew at every turn.
  const rows = useMemo(
    () =>
      options.slice(first, end).map((option, row) => (
        // biome-ignore lint/a11y/useFocusableInteractive: the wheel has the focus and names the active row
        <div
          key={String(first + row)}
          id={`${id}${first + row}`}
          role="option"
          className={styles.row}
          style={{ "--length": typeof option === "string" ? option.length : undefined } as CSSProperties}
        >
          {option}
        </div>
      )),
    [options, id, first, end],
  );
  useLayoutEffect(() => {
    const row = wheel.current!.children[index - first];
    row?.setAttribute("aria-selected", "true");
    return () => row?.removeAttribute("aria-selected");
  }, [index, first]);

  function onScroll(): void {
    const now = indexInView();
    if (now !== index) {
      setIndex(now);
      if (!isWhole) setTurnedEarly(true);
      onChange?.(now);
    }
    clearTimeout(settling.current);
    settling.current = setTimeout(() => {
      setTurnedEarly(false);
      onSettle?.(indexInView());
    }, STOPPED_AFTER);
  }

  function onClick({ clientY }: MouseEvent): void {
    const fromTop = (clientY - wheel.current!.getBoundingClientRect().top) / rowHeight();
    turnTo(indexInView() + Math.floor(fromTop) - (ROWS_IN_VIEW - 1) / 2);
  }

  function onKeyDown(event: KeyboardEvent): void {
    if (event.key === "Enter" && onSubmit) {
      // Else the same stroke presses what has the focus next.
      event.preventDefault();
      if (!event.repeat) onSubmit();
    }
    const now = indexInView();
    const targets: Record<string, number> = {
      ArrowUp: now - 1,
      ArrowDown: now + 1,
      PageUp: now - ROWS_IN_VIEW,
      PageDown: now + ROWS_IN_VIEW,
      Home: 0,
      End: last,
    };
    const target = targets[event.key];
    if (target === undefined) return;
    event.preventDefault();
    turnTo(target, "instant");
    // The browser tells of it only with its next picture; a quick reader may have pressed enter by then.
    onScroll();
  }

  return (
    <div className={`${styles.frame} ${className}`}>
      <div
        ref={wheel}
        role="listbox"
        tabIndex={0}
        aria-label={label}
        aria-activedescendant={`${id}${index}`}
        className={styles.wheel}
        style={
          {
            "--missing": first,
            "--count": options.length,
            scrollSnapType: snaps ? undefined : "none",
          } as CSSProperties
        }
        onScroll={onScroll}
        onClick={onClick}
        onKeyDown={onKeyDown}
      >
        {rows}
      </div>
    </div>
  );
}
