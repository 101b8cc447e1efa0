import { CheckSwitchRow, type SwitchRowProps } from "./CheckSwitchRow";
import styles from "./SwitchTile.module.css";

interface SwitchTileProps extends SwitchRowProps {
  className?: string;
}

/** A switch with its words on a card, which it shares with those next to it. */
export function SwitchTile({ className = "", ...props }: SwitchTileProps) {
  return (
    <div className={`${styles.tile} ${className}`}>
      <CheckSwitchRow {...props} />
    </div>
  );
}

/** Tiles whose switches come to life one after the other. */
export function SwitchTileList({ entries }: { entries: readonly SwitchRowProps[] }) {
  return (
    <div>
      {entries.map((entry, index) => (
        <SwitchTile key={entry.title} {...entry} startDelay={index * 100} />
      ))}
    </div>
  );
}
