/*
 * Celebrates over the whole screen with confetti, texts and a button to play it again. After a
 * short wait the effect darkens the page, reveals the content and calls `play`, which schedules
 * the shots and the return of the replay button. All these timers share one list, so that closing
 * the dialog can stop whatever is still due.
 */
import { faRotateRight } from "@fortawesome/free-solid-svg-icons";
import confetti from "canvas-confetti";
import { type ReactNode, useCallback, useEffect, useRef, useState } from "react";
import { translate } from "@/text/texts";
import { useOverlay } from "../navigation/useRoute";
import { ShrinkingText } from "../words/ShrinkingText";
import { ActionMenuOverlay } from "./ActionMenuOverlay";
import styles from "./CongratsDialog.module.css";
import { openOverlay } from "./openOverlay";

interface CongratsDialogProps {
  title: string;
  message: string;
  /** What the reader has done: a cover, a goal that is reached. */
  children: ReactNode;
}

/**
 * These four are in milliseconds. One round fires 1500 / 50 = 30 shots, which at 3 pieces each
 * makes 90.
 */
const STARTS_AFTER = 500;
const REPLAY_AFTER = 3000;
const BURST_TIME = 1500;
const BURST_STEP = 50;

/** Covers the screen with a celebration. Resolves when the reader has closed it. */
export async function showCongratsDialog(props: CongratsDialogProps): Promise<void> {
  const look = { place: "fill", backdrop: "clear", transition: "fade" } as const;
  await openOverlay(<CongratsDialog {...props} />, look).result;
}

function CongratsDialog({ title, message, children }: CongratsDialogProps) {
  const overlay = useOverlay();
  const canvas = useRef<HTMLCanvasElement>(null);
  const [isStarted, setStarted] = useState(false);
  const [canReplay, setCanReplay] = useState(false);
  // A ref rather than state, since adding a timer needn't render anything.
  const timers = useRef<ReturnType<typeof setTimeout>[]>([]);

  const play = useCallback(() => {
    // The canvas is mounted by now, as `play` runs only from a timer or a tap. Readers who prefer
    // reduced motion get no confetti, but the rest of the dialog behaves the same.
    const shoot = confetti.create(canvas.current!, { resize: true, disableForReducedMotion: true });
    const colors = themeColors(canvas.current!);
    for (let time = 0; time < BURST_TIME; time += BURST_STEP) {
      timers.current.push(setTimeout(() => void shoot({ ...fall, colors }), time));
    }
    // Counted from the start of the round, so the last shot, at 1450, has long been fired.
    timers.current.push(setTimeout(() => setCanReplay(true), REPLAY_AFTER));
  }, []);

  useEffect(() => {
    const start = () => {
      setStarted(true);
      play();
    };
    timers.current = [setTimeout(start, STARTS_AFTER)];
    // Reads the list at the time of cleanup, so it also covers the timers that `play` added later.
    return () => timers.current.forEach(clearTimeout);
  }, [play]);

  const replay = () => {
    // Hides the button first, so that a second round can't be started while this one is still
    // firing.
    setCanReplay(false);
    play();
  };
  return (
    <ActionMenuOverlay
      dim={isStarted ? 0.6 : 0}
      showsClose={isStarted}
      showsActions={canReplay}
      actions={[{ icon: faRotateRight, label: translate("congrats.replay"), onTap: replay }]}
    >
      <canvas ref={canvas} className={styles.confetti} aria-hidden />
      <div className={styles.content} data-shown={isStarted}>
        <h1 id={overlay.titleId} className={styles.title}>
          <ShrinkingText>{title}</ShrinkingText>
        </h1>
        <p>{message}</p>
        {children}
      </div>
    </ActionMenuOverlay>
  );
}

/** A few pieces that fall from the middle of the upper edge. */
const fall: confetti.Options = {
  particleCount: 3,
  origin: { x: 0.5, y: -0.05 },
  angle: 270,
  spread: 180,
  startVelocity: 20,
  gravity: 0.4,
  decay: 0.95,
  ticks: 400,
  scalar: 2,
  shapes: ["square"],
};

/** As "#rrggbb", which the confetti asks for. */
function themeColors(element: Element): string[] {
  // Each property must hold at least three whole numbers from 0 to 255: "12, 5, 255" becomes
  // "#0c05ff". The padding keeps small channels at two digits.
  const style = getComputedStyle(element);
  const hex = (channel: string) => Number(channel).toString(16).padStart(2, "0");
  return ["--primary", "--primary-light", "--secondary"].map((name) => {
    const [red, green, blue] = style.getPropertyValue(name).match(/\d+/g)!;
    return `#${hex(red!)}${hex(green!)}${hex(blue!)}`;
  });
}
