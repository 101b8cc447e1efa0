/*
 * Draws a book's cover as a button for choosing another, with a note below when the picture is
 * broken. The element with the status role is there even without a note, so that screen readers
 * can announce one that appears later.
 */
import { faCamera } from "@fortawesome/free-solid-svg-icons";
import { translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { Icon } from "@/ui/icons/Icon";
import { BookCoverImage } from "@/ui/pictures/BookCoverImage";
import { usePictureUrl } from "@/ui/pictures/usePictureUrl";
import styles from "./CoverTile.module.css";

interface CoverTileProps {
  /** The book's `image`; empty for none. */
  image: string;
  onTap: () => void;
}

/** The cover of a book that can be given another one. */
export function CoverTile({ image, onTap }: CoverTileProps) {
  return (
    <div className={styles.place} data-flies>
      <TapArea className={styles.tile} aria-label={translate("books.cover.choose")} onTap={onTap}>
        <BookCoverImage path={image} width={80} radius={3} />
        <span className={styles.badge}>
          <Icon icon={faCamera} size={16} />
        </span>
      </TapArea>
      <div role="status">{image && <MissingCoverNote key={image} image={image} />}</div>
    </div>
  );
}

/**
 * A component of its own, so that the hook runs only for a book that has an image.
 */
function MissingCoverNote({ image }: { image: string }) {
  const { state } = usePictureUrl(image);
  // In any other state nothing is said.
  return state === "broken" && <p className={styles.note}>{translate("books.cover.missing")}</p>;
}
