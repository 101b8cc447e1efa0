import { translate } from "@/text/texts";
import styles from "./NoteInlineImage.module.css";
import { PictureView } from "./PictureView";

/** A picture among the words of a note. One that is missing takes no room. */
export function NoteInlineImage({ path }: { path: string }) {
  return (
    <div className={styles.frame}>
      <PictureView path={path} fit="contain" alt={translate("notes.images.alt")} />
    </div>
  );
}
