import { LabelledSlider } from "./LabelledSlider";

interface StepSliderProps {
  title: string;
  /** The allowed values, rising. */
  values: readonly number[];
  /** The first one when not given. */
  value?: number;
  /** Hears only of allowed values. Answers `false` to refuse. */
  onChange: (value: number) => unknown;
}

/** A slider that stops at some values only, however far apart they are. */
export function StepSlider({ title, values, value = values[0]!, onChange }: StepSliderProps) {
  const nearest = values.findLastIndex((each) => each <= value);
  return (
    <LabelledSlider
      title={title}
      value={Math.max(nearest, 0)}
      min={0}
      max={values.length - 1}
      step={1}
      format={(index) => String(values[index])}
      onChange={(index) => onChange(values[index]!)}
    />
  );
}
