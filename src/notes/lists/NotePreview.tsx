import { faChevronDown, faChevronUp } from "@fortawesome/free-solid-svg-icons";
import { useLayoutEffect, useRef, useState } from "react";
import { translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { Icon } from "@/ui/icons/Icon";
import { NoteText } from "../text/NoteText";
import { heightOfLines } from "./heightOfLines";
import styles from "./NotePreview.module.css";

interface NotePreviewProps {
  content: string;
  /** How many lines are shown at first; all for 0 and less. */
  lines: number;
}

/** So much of the next line shows that there is more. */
const HINT = 16;

/** The words of a note, a long one cut after some lines until the reader opens it. */
export function NotePreview({ content, lines }: NotePreviewProps) {
  const text = useRef<HTMLDivElement>(null);
  const [isOpen, setOpen] = useState(false);
  /** Where the last line ends that is shown at first; nothing when all of them are. */
  const [cut, setCut] = useState<number>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: other words are measured anew
  useLayoutEffect(() => {
    if (lines <= 0) return setCut(undefined);
    const measure = () => setCut(heightOfLines(text.current!, lines));
    measure();
    // Its font may come later, and the phone may be turned.
    const sizes = new ResizeObserver(measure);
    sizes.observe(text.current!.firstElementChild!);
    return () => sizes.disconnect();
  }, [content, lines, isOpen]);

  const isCut = cut !== undefined && !isOpen;
  return (
    <>
      <div
        ref={text}
        className={styles.text}
        style={{ blockSize: isCut ? cut + HINT : undefined }}
        data-cut={isCut || undefined}
      >
        <NoteText content={content} mostLines={lines > 0 && !isOpen ? lines + 1 : undefined} />
      </div>
      {cut !== undefined && (
        <TapArea className={styles.toggle} aria-expanded={isOpen} onTap={() => setOpen(!isOpen)}>
          {translate(`noteSettings.view.maxPreviewLines.${isOpen ? "collapse" : "expand"}`)}
          <Icon icon={isOpen ? faChevronUp : faChevronDown} size={12} />
        </TapArea>
      )}
    </>
  );
}
