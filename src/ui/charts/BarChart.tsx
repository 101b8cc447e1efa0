import { type CSSProperties, type KeyboardEvent, type MouseEvent, type PointerEvent, useState } from "react";
import { firstCharacters } from "@/text/firstCharacters";
import styles from "./BarChart.module.css";
import { type BarChartItem, barAt, barHeights, barMargin, barMiddle } from "./barChartScale";

interface BarChartProps {
  /** What the bars are about, for a screen reader. */
  label: string;
  items: BarChartItem[];
  /** The bar that is chosen at first; the reader may then choose others. */
  highlightIndex: number;
  /** Of the bars alone. */
  height: number;
  /** Shows the words of the chosen bar above it. */
  showValueLabel?: boolean;
  /** Lets a finger, or the arrow keys, choose a bar. */
  interactive?: boolean;
  /** Lets the bars grow one after the other, once. */
  animate?: boolean;
  /** In place of the theme's greys and its main colour. */
  colors?: Partial<Record<"floor" | "track" | "bar" | "highlight", string>>;
}

/** A row of bars as wide as the box it is in. Give it a new key to let it begin anew. */
export function BarChart(props: BarChartProps) {
  const { label, items, highlightIndex, height, showValueLabel, interactive, animate, colors = {} } = props;
  const [chosen, setChosen] = useState(highlightIndex);
  const heights = barHeights(
    items.map((item) => item.value),
    height,
  );
  const item = items[chosen];

  function chooseAt(event: MouseEvent<HTMLElement>): void {
    const area = event.currentTarget.getBoundingClientRect();
    const share = (event.clientX - area.left) / area.width;
    setChosen(barAt(isMirrored(event.currentTarget) ? 1 - share : share, items.length));
  }

  function chooseByKey(event: KeyboardEvent<HTMLElement>): void {
    const forward = isMirrored(event.currentTarget) ? -1 : 1;
    const steps: Record<string, number> = {
      ArrowRight: forward,
      ArrowLeft: -forward,
      ArrowUp: 1,
      ArrowDown: -1,
      Home: -items.length,
      End: items.length,
    };
    const step = steps[event.key];
    if (!step) return;
    event.preventDefault();
    setChosen(Math.min(Math.max(chosen + step, 0), items.length - 1));
  }

  const controls = interactive && {
    role: "slider",
    tabIndex: 0,
    "aria-valuemin": 1,
    "aria-valuemax": items.length,
    "aria-valuenow": chosen + 1,
    "aria-valuetext": item && `${item.label}, ${item.valueText}`,
    onKeyDown: chooseByKey,
    onClick: chooseAt,
    // The page keeps its scrolling: the browser takes over a finger that goes up or down.
    onPointerMove: (event: PointerEvent<HTMLElement>) => event.buttons > 0 && chooseAt(event),
  };
  const look = Object.fromEntries(Object.entries(colors).map(([name, color]) => [`--${name}`, color]));
  return (
    <div
      role="img"
      aria-label={label}
      {...controls}
      className={styles.chart}
      data-animate={animate}
      style={{ ...look, "--unit": `${height / 7}px` } as CSSProperties}
    >
      {showValueLabel && item && <ValueLabel item={item} place={barMiddle(chosen, items.length)} />}
      <div className={styles.ground} style={{ blockSize: height }}>
        <div className={styles.floor} />
        <div className={styles.track} />
        <div className={styles.bars} style={{ insetBlockEnd: barMargin(height) }}>
          {items.map((each, index) => (
            <div key={each.ordinal} className={styles.bar} style={{ blockSize: heights[index] }}>
              <div
                className={styles.fill}
                data-chosen={index === chosen}
                style={{ "--turn": items.length > 1 ? index / (items.length - 1) : 0 } as CSSProperties}
              />
            </div>
          ))}
        </div>
      </div>
      <div className={styles.names} aria-hidden="true">
        {items.map((each, index) => (
          <span key={each.ordinal} data-chosen={index === chosen}>
            {shortest(each.label)}
          </span>
        ))}
      </div>
    </div>
  );
}

function isMirrored(element: Element): boolean {
  return getComputedStyle(element).direction === "rtl";
}

/** "D" for December, "12" where months are numbered. */
function shortest(label: string): string {
  return /^\d+/.exec(label)?.[0] ?? firstCharacters(label, 1).toLocaleUpperCase();
}

/** Stands above all bars, as near to its own as the chart is wide. */
function ValueLabel({ item, place }: { item: BarChartItem; place: number }) {
  return (
    <div className={styles.head}>
      <div
        className={styles.label}
        style={{ "--x": `${place * 100}cqi` } as CSSProperties}
        aria-hidden="true"
      >
        <span>{item.label}</span>
        <strong>{item.valueText}</strong>
      </div>
    </div>
  );
}
