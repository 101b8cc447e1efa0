import { type ReactNode, useState } from "react";
import styles from "./PictureView.module.css";
import { usePictureUrl } from "./usePictureUrl";

interface PictureViewProps {
  /** A web link, or where the picture is stored. */
  path: string;
  /** Fills the box and loses its edges when not given. */
  fit?: "cover" | "contain";
  /** What it shows, where no words beside it say so. */
  alt?: string;
  /** In place of a picture that is missing or broken. */
  fallback?: ReactNode;
}

/** Any picture of the reader's, as large as the box that it is in. */
export function PictureView(props: PictureViewProps) {
  if (!props.path.trim()) return props.fallback;
  return <LoadedPicture key={props.path} {...props} />;
}

function LoadedPicture({ path, fit = "cover", alt = "", fallback }: PictureViewProps) {
  const picture = usePictureUrl(path);
  const [isUnreadable, setUnreadable] = useState(false);
  if (picture.state === "loading") return null;
  if (picture.state === "broken" || isUnreadable) return fallback;
  return (
    <img
      className={`${styles.picture} ${picture.isNew ? styles.new : ""}`}
      style={{ objectFit: fit }}
      src={picture.url}
      alt={alt}
      draggable={false}
      // An iPhone forgets the addresses of before an app rested for long.
      onError={() => (picture.isNew ? setUnreadable(true) : picture.loadAgain())}
    />
  );
}
