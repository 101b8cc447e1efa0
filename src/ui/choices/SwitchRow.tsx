import { faFaceFrown, faFaceSmile, faLock } from "@fortawesome/free-solid-svg-icons";
import { CheckSwitchRow, type SwitchRowProps } from "./CheckSwitchRow";

interface LockableSwitchRowProps extends SwitchRowProps {
  /** Shows a lock. The switch still moves: what it then does is up to `onToggle`. */
  isLocked?: boolean;
}

export const smiling = { onIcon: faFaceSmile, offIcon: faFaceFrown };

/** A switch that smiles when it is on, for the reader's likings. */
export function SwitchRow({ isLocked, ...props }: LockableSwitchRowProps) {
  return isLocked ? (
    <CheckSwitchRow {...props} onIcon={faLock} offIcon={faLock} onColor="var(--secondary)" />
  ) : (
    <CheckSwitchRow {...props} {...smiling} />
  );
}
