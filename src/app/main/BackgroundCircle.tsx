import { type CSSProperties, useEffect, useRef } from "react";
import type { EventStream } from "@/platform/EventStream";
import styles from "./BackgroundCircle.module.css";
import type { BackgroundCircleEvent } from "./MainPageViewModel";

interface BackgroundCircleProps {
  /** Its diameter, as a multiple of the screen's longer side. */
  size: number;
  events: EventStream<BackgroundCircleEvent>;
}

/** The coloured ground at the top of the tabs. It scrolls away with them. */
export function BackgroundCircle({ size, events }: BackgroundCircleProps) {
  const circle = useRef<HTMLDivElement>(null);
  useEffect(
    () =>
      // Past React, since it comes with every frame while the reader scrolls.
      events.listen(({ offset, duration }) => {
        circle.current!.style.setProperty("--offset", `${offset}px`);
        circle.current!.style.setProperty("--glide", `${duration}ms`);
      }),
    [events],
  );
  return <div ref={circle} className={styles.circle} style={{ "--size": size } as CSSProperties} />;
}
