import type { CSSProperties } from "react";
import { CoverImageView } from "@/ui/pictures/CoverImageView";
import styles from "./CoverStack.module.css";

interface CoverStackProps {
  /** The last one lies on top. */
  covers: readonly { image: string; title?: string }[];
  size: number;
}

/** A few books as round covers that overlap. */
export function CoverStack({ covers, size }: CoverStackProps) {
  return (
    <span className={styles.stack} style={{ "--size": `${size}px` } as CSSProperties}>
      {covers.map(({ image, title }, index) => (
        <span key={String(index)} className={styles.cover}>
          <CoverImageView path={image} title={title} width={size} height={size} radius={size} />
        </span>
      ))}
    </span>
  );
}
