import styles from "./BookCoverImage.module.css";
import { CoverImageView } from "./CoverImageView";

interface BookCoverImageProps {
  /** The book's `image`; empty for none. */
  path: string;
  width?: number;
  height?: number;
  radius?: number;
  /** Stands on a missing cover. */
  title?: string;
  /** For another shadow, or a border. */
  className?: string;
}

/** The cover of a book, half as high again as it is wide. Its title is beside it, so it needs no words. */
export function BookCoverImage(props: BookCoverImageProps) {
  const { path, width = 60, height = width * 1.5, radius = 8, title, className = "" } = props;
  return (
    <CoverImageView
      path={path}
      width={width}
      height={height}
      radius={radius}
      title={title}
      className={`${styles.cover} ${className}`}
    />
  );
}
