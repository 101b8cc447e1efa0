/*
 * Asks the reader to copy a random number and answers true only if that was done. It wraps the
 * text input sheet, putting the messages and the number in its header and the comparison in its
 * check, so a wrong or empty entry leaves the sheet open with an error. Digits are normalized
 * before comparing, since the number may be shown in Arabic-Indic ones.
 */
import { useState } from "react";
import { randomIntInRange } from "@/model/randomIntInRange";
import { engineOfTexts, lookupText } from "@/text/texts";
import { normalizeEasternDigits, toArabicIndicDigits } from "@/text/typedNumbers";
import { openSheet } from "./openSheet";
import { TextInputSheet } from "./showTextInputSheet";
import styles from "./showTypedNumberConfirmSheet.module.css";

interface TypedNumberOptions {
  title: string;
  message: string;
  secondMessage?: string;
  confirmLabel?: string;
}

/** Six digits to copy, so that nobody deletes by a slip of the finger. */
function drawNumber(): string {
  // Joined as text, so leading zeros count: "042917" must be typed in full.
  return Array.from({ length: 6 }, () => randomIntInRange(0, 9)).join("");
}

function TypedNumberConfirmSheet(props: TypedNumberOptions) {
  const { title, message, secondMessage, confirmLabel = lookupText("deleteConfirm") } = props;
  // Passed uncalled, so React draws once and the number stays the same across renders.
  const [number] = useState(drawNumber);
  return (
    <TextInputSheet
      title={title}
      header={
        <div className={styles.header}>
          <p>{message}</p>
          {secondMessage && <p>{secondMessage}</p>}
          <p className={styles.number}>
            {engineOfTexts.language === "ar" ? toArabicIndicDigits(number) : number}
          </p>
        </div>
      }
      label={lookupText("enterAboveText")}
      keyboard="whole"
      check={(typed) => (normalizeEasternDigits(typed) === number ? undefined : lookupText("wrongInput"))}
      confirmLabel={confirmLabel}
    />
  );
}

/** Lets the reader copy a number before something is deleted. Answers whether it was done. */
export async function showTypedNumberConfirmSheet(options: TypedNumberOptions): Promise<boolean> {
  return (await openSheet(<TypedNumberConfirmSheet {...options} />).result) !== undefined;
}
