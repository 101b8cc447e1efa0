import type { CSSProperties } from "react";
import { CoverImageView } from "@/ui/pictures/CoverImageView";
import styles from "./CoverStack.module.css";

interface CoverStackProps {
  /** The `image` of each book; the last one lies on top. */
  covers: readonly string[];
  size: number;
}

/** A few books as round covers that overlap. */
export function CoverStack({ covers, size }: CoverStackProps) {
  return (
    <span className={styles.stack} style={{ "--size": `${size}px` } as CSSProperties}>
      {covers.map((path, index) => (
        <span key={String(index)} className={styles.cover}>
          <CoverImageView path={path} width={size} height={size} radius={size} />
        </span>
      ))}
    </span>
  );
}
