import { type CSSProperties, useEffect, useState } from "react";
import { isMotionReduced } from "@/ui/motion/isMotionReduced";
import { BookCoverImage } from "@/ui/pictures/BookCoverImage";
import styles from "./DriftingCovers.module.css";

const MOST = 30;

interface DriftingCover {
  key: number;
  image: string;
  width: number;
  /** In percent of the page. */
  left: number;
  top: number;
  /** In milliseconds. */
  duration: number;
}

/** Covers that sink down the page, another one each second. */
export function DriftingCovers({ links }: { links: readonly string[] }) {
  const [covers, setCovers] = useState<readonly DriftingCover[]>([]);
  useEffect(() => {
    if (links.length === 0 || isMotionReduced()) return;
    let next = Math.floor(Math.random() * links.length);
    const timer = setInterval(() => {
      next++;
      const cover = {
        key: next,
        image: links[next % links.length]!,
        width: 60 + 70 * Math.random(),
        left: 110 * Math.random() - 10,
        top: 100 * Math.random() - 20,
        duration: Math.round(5000 + 2000 * Math.random()),
      };
      setCovers((before) => [...before.slice(1 - MOST), cover]);
    }, 1000);
    return () => clearInterval(timer);
  }, [links]);
  return (
    <div className={styles.sky} aria-hidden="true">
      {covers.map(({ key, image, width, left, top, duration }) => (
        <div
          key={key}
          className={styles.cover}
          style={
            {
              insetInlineStart: `${left}%`,
              "--top": `${top}%`,
              animationDuration: `${duration}ms`,
            } as CSSProperties
          }
        >
          <BookCoverImage path={image} width={width} radius={3} />
        </div>
      ))}
    </div>
  );
}
