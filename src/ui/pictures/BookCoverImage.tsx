import styles from "./BookCoverImage.module.css";
import { CoverImageView } from "./CoverImageView";

interface BookCoverImageProps {
  /** The book's `image`; empty for none. */
  path: string;
  width?: number;
  height?: number;
  radius?: number;
  /** For another shadow, or a border. */
  className?: string;
}

/** The cover of a book, half as high again as it is wide. The title is always beside it, so it has no words. */
export function BookCoverImage(props: BookCoverImageProps) {
  const { path, width = 60, height = width * 1.5, radius = 8, className = "" } = props;
  return (
    <CoverImageView
      path={path}
      width={width}
      height={height}
      radius={radius}
      className={`${styles.cover} ${className}`}
    />
  );
}
