import { faDeleteLeft, faFingerprint } from "@fortawesome/free-solid-svg-icons";
import { type KeyboardEvent, type ReactNode, useEffect, useRef, useState } from "react";
import { logError } from "@/platform/log";
import { vibrateIfSupported } from "@/platform/vibrate";
import { lookupText, translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { Icon } from "@/ui/icons/Icon";
import { isMotionReduced } from "@/ui/motion/isMotionReduced";
import { usePage } from "@/ui/navigation/useRoute";
import styles from "./NumberCodePad.module.css";

const LENGTH = 4;
const SHAKE_TIME = 500;

interface NumberCodePadProps {
  title: string;
  subtitle: string;
  /** What is to be known before a code is chosen. */
  warning?: string;
  digits: string;
  onDigits: (digits: string) => void;
  /** Answers whether the whole code is accepted. One that is not shakes. */
  onComplete: (code: string) => Promise<boolean>;
  onShakeEnd: () => void;
  showsCancel?: boolean;
  onBiometric?: () => void;
}

/** A page that takes a code of four digits. */
export function NumberCodePad(props: NumberCodePadProps) {
  const { title, subtitle, warning, digits, onDigits, onComplete, onShakeEnd, showsCancel, onBiometric } =
    props;
  const page = usePage();
  const pad = useRef<HTMLDivElement>(null);
  const marks = useRef<HTMLDivElement>(null);
  const [step, setStep] = useState<"typing" | "checking" | "refused">("typing");

  // Digits can be typed at once.
  useEffect(() => pad.current!.focus({ preventScroll: true }), []);

  async function enter(digit: string): Promise<void> {
    if (digits.length === LENGTH) return;
    const code = digits + digit;
    onDigits(code);
    if (code.length === LENGTH) await submit(code);
  }

  async function submit(code: string): Promise<void> {
    setStep("checking");
    const isAccepted = await onComplete(code).catch((error) => {
      logError("The code could not be checked or stored", error);
      return false;
    });
    if (!isAccepted) {
      setStep("refused");
      vibrateIfSupported();
      await shake(marks.current!);
      onShakeEnd();
    }
    setStep("typing");
  }

  function remove(): void {
    if (step === "typing") onDigits(digits.slice(0, -1));
  }

  function onKeyDown(event: KeyboardEvent): void {
    if (/^\d$/.test(event.key)) enter(event.key);
    if (event.key === "Backspace") remove();
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: typing is another way to press its buttons
    <div ref={pad} className={styles.pad} tabIndex={-1} onKeyDown={onKeyDown}>
      <div className={styles.column}>
        <div className={styles.top}>
          <h1 id={page.titleId} className={styles.title}>
            {title}
          </h1>
          <p className={styles.subtitle}>{subtitle}</p>
          {warning && <p className={styles.subtitle}>{warning}</p>}
          <p role="status" className={styles.spoken}>
            {step === "refused"
              ? translate("lock.wrongCode")
              : translate("lock.digitsEntered", { count: digits.length })}
          </p>
          <div ref={marks} className={styles.marks}>
            {Array.from({ length: LENGTH }, (_, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: a mark is its place
              <span key={index} className={styles.mark} data-filled={index < digits.length || undefined} />
            ))}
          </div>
        </div>
        <div className={styles.keys}>
          {[..."123456789"].map((digit) => (
            <Key key={digit} onTap={() => enter(digit)}>
              {digit}
            </Key>
          ))}
          <div className={styles.corner}>
            {showsCancel && <Key onTap={() => page.close()}>{lookupText("cancel")}</Key>}
            {onBiometric && (
              <Key label={lookupText("useBiometric")} onTap={onBiometric}>
                <Icon icon={faFingerprint} size={28} />
              </Key>
            )}
          </div>
          <Key onTap={() => enter("0")}>0</Key>
          <Key label={lookupText("delete")} onTap={remove}>
            <Icon icon={faDeleteLeft} size={20} />
          </Key>
        </div>
      </div>
    </div>
  );
}

function Key({ children, label, onTap }: { children: ReactNode; label?: string; onTap: () => void }) {
  return (
    <TapArea className={styles.key} aria-label={label} title={label} onTap={onTap}>
      {children}
    </TapArea>
  );
}

function shake(marks: HTMLElement): Promise<unknown> {
  const way = isMotionReduced() ? 0 : 16;
  const frames = [0, -1, 1, -0.8, 0.8, -0.4, 0.4, 0].map((side) => ({
    transform: `translateX(${side * way}px)`,
  }));
  return marks.animate(frames, SHAKE_TIME).finished;
}
