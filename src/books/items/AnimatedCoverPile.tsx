import { BookCoverImage } from "@/ui/pictures/BookCoverImage";
import styles from "./AnimatedCoverPile.module.css";

interface PiledCover {
  /** The book's `image`. */
  path: string;
  /** How far from the middle of the pile, in pixels. */
  x: number;
  y: number;
  /** In degrees. */
  turn: number;
}

interface AnimatedCoverPileProps {
  leaving: readonly PiledCover[];
  arriving: readonly PiledCover[];
  className?: string;
}

/** Covers that come and go on a pile while work on many books goes on. */
export function AnimatedCoverPile({ leaving, arriving, className = "" }: AnimatedCoverPileProps) {
  return (
    <div className={`${styles.pile} ${className}`} aria-hidden="true">
      {leaving.map((cover) => (
        <Cover key={`hide_${cover.path}`} {...cover} leaves />
      ))}
      {arriving.map((cover) => (
        <Cover key={`show_${cover.path}`} {...cover} />
      ))}
    </div>
  );
}

function Cover({ path, x, y, turn, leaves }: PiledCover & { leaves?: boolean }) {
  return (
    <div
      className={styles.cover}
      data-leaves={leaves}
      style={{ transform: `translate(${x}px, ${y}px) rotate(${turn}deg)` }}
    >
      <BookCoverImage path={path} width={80} />
    </div>
  );
}
