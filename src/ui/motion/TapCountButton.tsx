/*
 * Shows a check mark that is coloured once the count is above zero, and hands the parent the count
 * plus one at each tap it accepts. The count lives in the parent. `BurstIconButton` drops a tap
 * that comes during a burst, so that one is not counted.
 */
import { faCheck } from "@fortawesome/free-solid-svg-icons";
import { BurstIconButton } from "./BurstIconButton";

interface TapCountButtonProps {
  count: number;
  onChange: (count: number) => void;
  label: string;
}

/**
 * The rest of the mix is transparent, so 50 gives the primary colour at half its strength.
 */
const primary = (percent: number) => `color-mix(in srgb, var(--primary) ${percent}%, transparent)`;

/** Counts its taps. */
export function TapCountButton({ count, onChange, label }: TapCountButtonProps) {
  return (
    <BurstIconButton
      icon={faCheck}
      label={label}
      color={count > 0 ? "var(--primary-text)" : "var(--text-faint)"}
      ringColors={[primary(50), primary(70)]}
      dotColors={[50, 60, 70, 80].map(primary)}
      onTap={() => onChange(count + 1)}
    />
  );
}
