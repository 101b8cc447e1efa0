import { faXmark } from "@fortawesome/free-solid-svg-icons";
import { useEffect, useLayoutEffect, useRef, useState } from "react";
import { lookupText } from "@/text/texts";
import { IconTapButton } from "../buttons/IconTapButton";
import { TapArea } from "../buttons/TapArea";
import type { Banner } from "./banners";
import styles from "./OverlayBanner.module.css";

interface OverlayBannerProps {
  banner: Banner;
  isClosing: boolean;
  onGone: () => void;
}

const SLIDE_IN = 400;

/** Slides up, waits, and slides away again: after its time, at a tap, or when it is closed. */
export function OverlayBanner({ banner, isClosing, onGone }: OverlayBannerProps) {
  const { content, displayTime, onTap, closeIconColor, bottomGap = 16, sideGap = 16, isLasting } = banner;
  const box = useRef<HTMLDivElement>(null);
  const [isOver, setIsOver] = useState(false);
  const leaves = isOver || isClosing;
  useEffect(() => {
    const timer = setTimeout(() => setIsOver(true), SLIDE_IN + displayTime);
    return () => clearTimeout(timer);
  }, [displayTime]);
  // The page below can be scrolled that much further, so that nothing of it stays covered.
  useLayoutEffect(() => {
    if (!isLasting || leaves) return;
    const root = document.documentElement.style;
    root.setProperty("--banner", `${box.current!.offsetHeight + bottomGap}px`);
    return () => void root.removeProperty("--banner");
  }, [isLasting, leaves, bottomGap]);

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the keyboard has the close button
    // biome-ignore lint/a11y/useKeyWithClickEvents: the keyboard has the close button
    <div
      ref={box}
      className={styles.banner}
      style={{ marginInline: sideGap, marginBlockEnd: bottomGap }}
      data-leaving={leaves || undefined}
      inert={leaves}
      onClick={() => setIsOver(true)}
      onAnimationEnd={(event) => leaves && event.target === event.currentTarget && onGone()}
    >
      {onTap ? (
        <TapArea className={styles.content} onTap={onTap}>
          {content}
        </TapArea>
      ) : (
        <div className={styles.content}>{content}</div>
      )}
      <IconTapButton
        icon={faXmark}
        label={lookupText("close")}
        color={closeIconColor}
        padding={8}
        onTap={() => setIsOver(true)}
      />
    </div>
  );
}
