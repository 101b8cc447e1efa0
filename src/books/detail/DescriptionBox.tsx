/*
 * Shows a trimmed description under a title that works as a switch: a tap flips one state, from
 * which the chevron, aria-expanded and the number of lines all follow.
 */
import { faChevronDown, faChevronUp } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import { translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { Icon } from "@/ui/icons/Icon";
import { CutText } from "@/ui/words/CutText";
import styles from "./DescriptionBox.module.css";

/** What a book is about, in two lines until the reader asks for all of it. */
export function DescriptionBox({ text }: { text: string }) {
  const [isExpanded, setExpanded] = useState(false);
  // A text of nothing but spaces or line breaks shows no box. The check stands after useState
  // because hooks must run in the same order on each render.
  if (!text.trim()) return null;
  return (
    <section className={styles.box}>
      <h2>
        <TapArea className={styles.title} aria-expanded={isExpanded} onTap={() => setExpanded(!isExpanded)}>
          {translate("books.description.title")}
          <span className={styles.line} />
          <Icon icon={isExpanded ? faChevronUp : faChevronDown} size={16} color="var(--text-soft)" />
        </TapArea>
      </h2>
      <CutText lines={isExpanded ? undefined : 2} className={styles.text}>
        {text.trim()}
      </CutText>
    </section>
  );
}
