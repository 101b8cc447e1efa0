import { type Ref, useState } from "react";
import { DurationParts, type DurationUnit } from "@/text/durations";
import { lookupText } from "@/text/texts";
import { parseWholePart } from "@/text/typedNumbers";
import styles from "./DurationInput.module.css";
import { keyboards } from "./keyboards";
import { LabelledTextField } from "./LabelledTextField";

type Field = "hours" | "minutes" | "seconds";

const FIELDS: Record<DurationUnit, Field[]> = {
  hms: ["hours", "minutes", "seconds"],
  hm: ["hours", "minutes"],
  ms: ["minutes", "seconds"],
};

interface DurationInputProps {
  /** What it starts with. Its unit says which fields there are. */
  initial: DurationParts;
  /** Hears of every keystroke; an empty field counts as 0, and 75 minutes stay 75 minutes. */
  onChange: (duration: DurationParts) => void;
  onSubmit?: () => void;
  bandColor?: string;
  /** The first field. */
  ref?: Ref<HTMLInputElement>;
}

/** A span of time, typed as whole hours, minutes and seconds. */
export function DurationInput({ initial, onChange, onSubmit, bandColor, ref }: DurationInputProps) {
  const fields = FIELDS[initial.unit];
  const [texts, setTexts] = useState(() => ({
    hours: initial.padded("hours"),
    minutes: initial.padded("minutes"),
    seconds: initial.padded("seconds"),
  }));

  function change(field: Field, text: string): void {
    const next = { ...texts, [field]: text };
    setTexts(next);
    const numberOf = (each: Field) => (fields.includes(each) ? parseWholePart(next[each]) : 0);
    onChange(new DurationParts(initial.unit, numberOf("hours"), numberOf("minutes"), numberOf("seconds")));
  }

  return (
    <div className={styles.fields}>
      {fields.map((field, index) => (
        <LabelledTextField
          key={field}
          ref={index === 0 ? ref : undefined}
          label={lookupText(`time.${field}`)}
          value={texts[field]}
          onChange={(text) => change(field, text)}
          onSubmit={onSubmit}
          {...keyboards.digits}
          maxLength={6}
          enterKeyHint="done"
          autoComplete="off"
          onFocus={(event) => event.currentTarget.select()}
          bandColor={bandColor}
        />
      ))}
    </div>
  );
}
