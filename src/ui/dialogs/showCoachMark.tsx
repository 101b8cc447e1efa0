import { useLayoutEffect, useRef, useState } from "react";
import { lookupText } from "@/text/texts";
import { TapArea } from "../buttons/TapArea";
import type { RouteHandle } from "../navigation/RouteStack";
import { useOverlay } from "../navigation/useRoute";
import { openOverlay } from "./openOverlay";
import styles from "./showCoachMark.module.css";

interface CoachMarkOptions {
  /** What it is about; it has to be on the screen, and at rest. */
  target: Element;
  text: string;
}

/** Points out one thing on the page with a few words. Resolves with `true` when the reader taps it. */
export function showCoachMark(options: CoachMarkOptions): RouteHandle<boolean> {
  return openOverlay(<CoachMark {...options} />, { place: "fill", backdrop: "clear", transition: "appear" });
}

interface Spot {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** The whole stage with a hole, which has round corners. */
function aroundSpot({ x, y, width, height }: Spot): string {
  const [w, h] = [Math.max(width - 14, 0), Math.max(height - 14, 0)];
  const hole = `M${x + 7} ${y}h${w}a7 7 0 0 1 7 7v${h}a7 7 0 0 1 -7 7h${-w}a7 7 0 0 1 -7 -7v${-h}a7 7 0 0 1 7 -7z`;
  return `M0 0H9999V9999H0z${hole}`;
}

function CoachMark({ target, text }: CoachMarkOptions) {
  const overlay = useOverlay<boolean>();
  const stage = useRef<HTMLDivElement>(null);
  const [spot, setSpot] = useState({ x: 0, y: 0, width: 0, height: 0, room: 0 });
  useLayoutEffect(() => {
    const look = () => {
      const { left, top, height: room } = stage.current!.getBoundingClientRect();
      const { x, y, width, height } = target.getBoundingClientRect();
      setSpot({ x: x - left, y: y - top, width, height, room });
    };
    look();
    window.addEventListener("resize", look);
    return () => window.removeEventListener("resize", look);
  }, [target]);

  const { x, y, width, height, room } = spot;
  const isHigh = y + height / 2 < room / 2;
  return (
    <div ref={stage} className={styles.stage}>
      <div className={styles.veil} style={{ clipPath: `path(evenodd, "${aroundSpot(spot)}")` }} />
      <TapArea
        className={styles.spot}
        style={{ left: x, top: y, width, height }}
        aria-label={text}
        onTap={() => overlay.close(true)}
      />
      <p
        id={overlay.titleId}
        className={styles.text}
        style={isHigh ? { top: y + height } : { bottom: room - y }}
      >
        {text}
      </p>
      <TapArea className={styles.skip} onTap={() => overlay.close(false)}>
        {lookupText("skip")}
      </TapArea>
    </div>
  );
}
