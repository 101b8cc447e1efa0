import { type CSSProperties, type ReactNode, type Ref, useRef } from "react";
import { ShareBackgroundView } from "./ShareBackgroundView";
import styles from "./ShareCard.module.css";
import type { ShareBackground } from "./shareBackgrounds";
import { useFittingScale } from "./useFittingScale";

export interface ShareLook {
  background: ShareBackground;
  /** Width by height. */
  ratio: number;
  /** Of the words, as the reader has set it. */
  scale: number;
}

interface ShareCardProps {
  draw: (look: ShareLook) => ReactNode;
  look: ShareLook;
  /** Makes the card longer than its shape where it holds more. Else what it holds is made smaller. */
  canGrow: boolean;
  /** Stands below it when its words have become hard to read. */
  hint: ReactNode;
  /** The element that becomes the picture. */
  ref: Ref<HTMLDivElement>;
}

const HARD_TO_READ = 0.6;

/** The picture as it will be, as large as the room for it. */
export function ShareCard({ draw, look, canGrow, hint, ref }: ShareCardProps) {
  const { background, ratio } = look;
  const room = useRef<HTMLDivElement>(null);
  const frame = useRef<HTMLDivElement>(null);
  const content = useRef<HTMLDivElement>(null);
  const frameScale = useFittingScale(room, frame);
  const contentScale = useFittingScale(frame, content, !canGrow);
  return (
    <>
      <div ref={room} className={styles.room}>
        <div
          ref={frame}
          className={styles.frame}
          style={
            { "--ratio": ratio, transform: canGrow ? `scale(${frameScale})` : undefined } as CSSProperties
          }
        >
          <div ref={ref} className={styles.card} data-grows={canGrow || undefined}>
            <ShareBackgroundView background={background} />
            <div
              className={styles.dim}
              style={{ background: background.isDark ? "black" : "white", opacity: background.dim }}
            />
            <div
              ref={content}
              className={styles.content}
              style={{ transform: canGrow ? undefined : `scale(${contentScale})` }}
            >
              {draw(look)}
            </div>
          </div>
        </div>
      </div>
      {!canGrow && contentScale < HARD_TO_READ && hint}
    </>
  );
}
