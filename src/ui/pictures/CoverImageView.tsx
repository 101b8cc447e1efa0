import { faImage } from "@fortawesome/free-regular-svg-icons";
import { Icon } from "../icons/Icon";
import styles from "./CoverImageView.module.css";
import { CoverTitle } from "./CoverTitle";
import { PictureView } from "./PictureView";

interface CoverImageViewProps {
  /** A web link, or where the picture is stored. */
  path: string;
  width: number | string;
  height: number | string;
  radius?: number;
  alt?: string;
  /** Of the book, where no words beside it say which one it is: stands in the place of a missing cover. */
  title?: string;
  className?: string;
}

/** A book cover or another picture of a record, with a placeholder for one that is missing or broken. */
export function CoverImageView(props: CoverImageViewProps) {
  const { path, width, height, radius, alt, title, className = "" } = props;
  return (
    <div
      className={`${styles.cover} ${className}`}
      style={{ inlineSize: width, blockSize: height, borderRadius: radius }}
    >
      <PictureView
        path={path}
        alt={alt}
        fallback={
          title ? <CoverTitle title={title} /> : <Icon icon={faImage} size={24} color="var(--text-faint)" />
        }
      />
    </div>
  );
}
