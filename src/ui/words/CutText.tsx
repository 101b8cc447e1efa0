import type { CSSProperties, HTMLAttributes } from "react";
import styles from "./CutText.module.css";

interface CutTextProps extends HTMLAttributes<HTMLElement> {
  as?: "p" | "span" | "h1" | "h2";
  /** How many lines are shown; the rest is cut off. All of them when not given. */
  lines?: number | undefined;
  /** A text of the reader's, as it is: elements in it would not count for its direction. */
  children: string;
}

/** A text that may be long, and written the other way round than the app: it is cut at its own end. */
export function CutText({ as: Tag = "p", lines, className = "", style, ...text }: CutTextProps) {
  const cut: CSSProperties = { WebkitLineClamp: lines, ...style };
  return <Tag {...text} dir="auto" className={`${styles.cut} ${className}`} style={cut} />;
}
