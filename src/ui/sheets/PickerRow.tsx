import { type ReactNode, useEffect, useRef } from "react";
import { TapArea } from "../buttons/TapArea";
import styles from "./PickerRow.module.css";

interface PickerRowProps {
  children: ReactNode;
  isSelected: boolean;
  onTap: () => void;
  markColor?: string;
}

/** One choice in a sheet that lists them. */
export function PickerRow({ children, isSelected, onTap, markColor }: PickerRowProps) {
  const row = useRef<HTMLDivElement>(null);
  // A long list opens where the reader's present choice is.
  useEffect(() => {
    if (isSelected) row.current!.scrollIntoView({ block: "center" });
  }, [isSelected]);
  return (
    <div ref={row} className={styles.row}>
      <TapArea className={styles.choice} aria-current={isSelected} onTap={onTap} markColor={markColor}>
        {children}
      </TapArea>
    </div>
  );
}
