import { faPaperPlane } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import { translate } from "@/text/texts";
import { IconTapButton } from "../buttons/IconTapButton";
import { useLeavingQuestion } from "../dialogs/useLeavingQuestion";
import { isComposing } from "../fields/isComposing";
import { useFocusOnceShown } from "../fields/useFocusOnceShown";
import { useOverlay } from "../navigation/useRoute";
import { openSheet } from "./openSheet";
import { SheetFrame } from "./SheetFrame";
import styles from "./showCommentInputSheet.module.css";

interface CommentInputOptions {
  hint: string;
  initialText?: string;
}

const MOST_LINES = 6;

function CommentInputSheet({ hint, initialText = "" }: CommentInputOptions) {
  const sheet = useOverlay<string>();
  const [text, setText] = useState(initialText);
  const field = useFocusOnceShown<HTMLTextAreaElement>();
  useLeavingQuestion(text.trim() !== initialText.trim());
  const send = () => sheet.close(text);
  return (
    <SheetFrame topGap={0}>
      <div className={styles.content}>
        <div className={styles.field}>
          <textarea
            ref={field}
            id={sheet.titleId}
            className={styles.input}
            dir="auto"
            aria-label={hint}
            placeholder={hint}
            // An older comment can have several lines.
            rows={Math.min(text.split("\n").length, MOST_LINES)}
            autoCapitalize="sentences"
            autoComplete="off"
            enterKeyHint="send"
            value={text}
            onChange={(event) => setText(event.target.value)}
            onKeyDown={(event) => {
              if (event.key !== "Enter" || event.shiftKey || isComposing(event.nativeEvent)) return;
              // Else the same stroke presses what has the focus next.
              event.preventDefault();
              send();
            }}
          />
          <IconTapButton
            className={styles.send}
            icon={faPaperPlane}
            label={translate("sheets.send")}
            color={text ? "var(--primary-text)" : "color-mix(in srgb, var(--text) 50%, transparent)"}
            onTap={send}
          />
        </div>
      </div>
    </SheetFrame>
  );
}

/** Asks for a comment. Resolves with its text, which may be empty, once it is sent. */
export function showCommentInputSheet(options: CommentInputOptions): Promise<string | undefined> {
  return openSheet<string>(<CommentInputSheet {...options} />).result;
}
