import { faRotate } from "@fortawesome/free-solid-svg-icons";
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { buildOcrText } from "@/model/notes/ocrText";
import { type OcrWord, wordsBetween } from "@/model/notes/ocrWords";
import { logError } from "@/platform/log";
import { lookupText, translate } from "@/text/texts";
import { PopButton } from "@/ui/buttons/PopButton";
import { showMessageDialog } from "@/ui/dialogs/dialogs";
import { FramedSpinner } from "@/ui/loading/spinners";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { usePage } from "@/ui/navigation/useRoute";
import { fitPicture, type ShownPicture } from "./fitPicture";
import styles from "./OcrPage.module.css";
import { EngineMissingError } from "./readOnDevice";
import { recognisePage } from "./recognisePage";
import { showOcrTextSheet } from "./showOcrTextSheet";

declare module "@/ui/navigation/screens" {
  interface Screens {
    /** Reads a photographed page, and closes with the words that the reader keeps. */
    ocr: { args: { picture: Blob; language: string }; result: string };
  }
}

/** A photographed page with its words marked, of which the reader taps the first and the last that he wants. */
export default function OcrPage({ picture, language }: ScreenArgs<"ocr">) {
  const page = usePage<"ocr">();
  const area = useRef<HTMLDivElement>(null);
  const [shown, setShown] = useState<ShownPicture>();
  /** None until they are read. */
  const [words, setWords] = useState<readonly OcrWord[]>([]);
  const [taps, setTaps] = useState<readonly number[]>([]);

  async function fail(message: string): Promise<void> {
    await showMessageDialog(message, { title: lookupText("ouch") });
    page.close();
  }

  const read = useEffectEvent(async (signal: AbortSignal) => {
    try {
      const fitted = await fitPicture(picture, area.current!.getBoundingClientRect());
      setShown(fitted);
      const found = await recognisePage(fitted.picture, language, signal);
      if (signal.aborted) return;
      if (found.length > 0) setWords(found);
      else await fail(translate("notes.ocr.noText"));
    } catch (error) {
      if (signal.aborted) return;
      logError("error =", error);
      const details = error instanceof Error ? `\n(${error.message})` : "";
      const isMissing = error instanceof EngineMissingError;
      await fail(isMissing ? translate("notes.ocr.offline") : lookupText("processError") + details);
    }
  });
  useEffect(() => {
    const leaving = new AbortController();
    void read(leaving.signal);
    return () => leaving.abort();
  }, []);

  async function tap(index: number): Promise<void> {
    const now = taps.length === 1 ? [...taps, index] : [index];
    setTaps(now);
    if (now.length < 2) return;
    const text = await showOcrTextSheet(buildOcrText(wordsBetween(words, now)), {
      icon: faRotate,
      label: translate("notes.ocr.reselectWords"),
    });
    setTaps([]);
    if (text !== undefined) page.close(text);
  }

  const isSelected = (index: number) =>
    taps.length > 0 && index >= Math.min(...taps) && index <= Math.max(...taps);
  const isReading = words.length === 0;
  const status = isReading ? "processing" : taps.length === 0 ? "tapStartWord" : "tapEndWord";
  return (
    <div className={styles.page}>
      <header className={styles.header}>
        <PopButton isRound color="white" background="black" backgroundOpacity={0.5} />
        <p id={page.titleId} role="status" className={styles.status}>
          {translate(`notes.ocr.${status}`)}
        </p>
      </header>
      <div ref={area} className={styles.area} aria-busy={isReading}>
        {shown && (
          <div className={styles.picture} style={{ inlineSize: shown.width, blockSize: shown.height }}>
            <img src={shown.url} alt="" />
            {words.map((word, index) => (
              <button
                key={String(index)}
                type="button"
                className={styles.word}
                aria-pressed={isSelected(index)}
                style={{
                  left: word.left * shown.scale - 2,
                  top: word.top * shown.scale - 2,
                  width: (word.right - word.left) * shown.scale + 4,
                  height: (word.bottom - word.top) * shown.scale + 4,
                }}
                onClick={() => tap(index)}
              >
                <span className={styles.text}>{word.text}</span>
              </button>
            ))}
          </div>
        )}
        {isReading && (
          <div className={styles.spinner} aria-hidden="true">
            <FramedSpinner />
          </div>
        )}
      </div>
    </div>
  );
}
