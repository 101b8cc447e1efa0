import { faChevronLeft, faChevronRight } from "@fortawesome/free-solid-svg-icons";
import { translate } from "@/text/texts";
import { IconTapButton } from "../buttons/IconTapButton";
import { useChoice } from "../choices/useChoice";
import styles from "./ValueStepper.module.css";

interface ValueStepperProps {
  /** Rising. */
  values: readonly number[];
  /** May lie between the values, as one that was stored before they changed. */
  value: number;
  format?: (value: number) => string;
  /** Answers `false` to refuse. */
  onChange: (value: number) => unknown;
}

/** A value between two buttons that lead to the one before it and the one after it. */
export function ValueStepper({ values, value, format = String, onChange }: ValueStepperProps) {
  const [shown, choose] = useChoice(value, onChange);
  const previous = values.findLast((each) => each < shown);
  const next = values.find((each) => each > shown);
  return (
    <div className={styles.stepper}>
      <IconTapButton
        icon={faChevronLeft}
        label={translate("stepper.previous")}
        isDisabled={previous === undefined}
        onTap={() => choose(previous!)}
      />
      <output className={styles.value}>{format(shown)}</output>
      <IconTapButton
        icon={faChevronRight}
        label={translate("stepper.next")}
        isDisabled={next === undefined}
        onTap={() => choose(next!)}
      />
    </div>
  );
}
