/*
 * Plays the steps that `countSteps` works out, one timer after the other. At each step the number
 * shown so far is rendered as the leaving one beside the entering one, and the style sheet gets
 * the time for the change. A last call past the end of the list settles on `to` and takes the
 * leaving number away.
 */
import { type CSSProperties, useEffect, useState } from "react";
import { formatNumberGrouped } from "@/text/numbers";
import { ShrinkingText } from "../words/ShrinkingText";
import { countSteps } from "./countSteps";
import { isMotionReduced } from "./isMotionReduced";
import styles from "./StreakCounter.module.css";

const START_DELAY = 200;
const LONGEST_TRANSITION = 300;

/** A large number that counts up, or down, to its value. */
export function StreakCounter({ from, to, className }: { from: number; to: number; className?: string }) {
  // While `before` equals `shown`, nothing is moving: just one number is rendered, without the
  // entering style.
  const [{ shown, before, time }, setCount] = useState({ shown: from, before: from, time: 0 });

  useEffect(() => {
    const steps = isMotionReduced() ? [] : countSteps(from, to);
    let timer = 0;
    const takeStep = (index: number) => {
      const step = steps[index];
      if (!step) {
        setCount({ shown: to, before: to, time: 0 });
        return;
      }
      // The change ends before the next step is due. A step of 30 ms gets 24 ms; one of 500 ms
      // would get 400 and is held to 300.
      const transition = Math.min(Math.round(0.8 * step.time), LONGEST_TRANSITION);
      // The updater form is needed because the effect does not see the state that earlier steps
      // have set.
      setCount((now) => ({ shown: step.value, before: now.shown, time: transition }));
      timer = window.setTimeout(takeStep, step.time, index + 1);
    };
    // The first step's own time is waited out as well: from 4 to 5 the number changes after 200 +
    // 500 ms. Without steps, `to` is set after 200 ms.
    timer = window.setTimeout(takeStep, START_DELAY + (steps[0]?.time ?? 0), 0);
    return () => clearTimeout(timer);
  }, [from, to]);

  return (
    <ShrinkingText className={className}>
      <span className={styles.counter} style={{ "--duration": `${time}ms` } as CSSProperties}>
        {before !== shown && (
          <span key={`${before} left`} className={styles.before} aria-hidden="true">
            {formatNumberGrouped(before)}
          </span>
        )}
        <span key={shown} className={before === shown ? styles.shown : `${styles.shown} ${styles.entering}`}>
          {formatNumberGrouped(shown)}
        </span>
      </span>
    </ShrinkingText>
  );
}
