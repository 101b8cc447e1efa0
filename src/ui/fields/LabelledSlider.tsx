import { type CSSProperties, useId } from "react";
import { useChoice } from "../choices/useChoice";
import styles from "./LabelledSlider.module.css";

interface LabelledSliderProps {
  title: string;
  description?: string;
  value: number;
  min: number;
  max: number;
  step: number;
  /** How a value is written; as a number when not given. */
  format?: (value: number) => string;
  /** Hears of each step while the finger moves. Answers `false` to refuse. */
  onChange: (value: number) => unknown;
}

/** A slider under its words and its present value. */
export function LabelledSlider(props: LabelledSliderProps) {
  const { title, description, min, max, step, format = String } = props;
  const id = useId();
  const [value, choose] = useChoice(props.value, props.onChange);
  const share = Math.min(Math.max((value - min) / (max - min || 1), 0), 1);
  return (
    <div>
      <div className={styles.words}>
        <label htmlFor={id}>{title}</label>
        <output className={styles.value} htmlFor={id}>
          {format(value)}
        </output>
      </div>
      {description && <div className={styles.description}>{description}</div>}
      <div className={styles.track} style={{ "--share": share } as CSSProperties}>
        <input
          id={id}
          type="range"
          className={styles.input}
          aria-valuetext={format(value)}
          min={min}
          max={max}
          step={step}
          value={value}
          onChange={(event) => choose(Number(event.target.value))}
        />
        <span className={styles.thumb} />
      </div>
    </div>
  );
}
