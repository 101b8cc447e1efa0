import { faImage } from "@fortawesome/free-regular-svg-icons";
import { useEffect, useRef } from "react";
import { ActionMenuOverlay } from "../dialogs/ActionMenuOverlay";
import { openOverlay } from "../dialogs/openOverlay";
import { Icon } from "../icons/Icon";
import { useOverlay } from "../navigation/useRoute";
import { followZoom } from "./followZoom";
import { PictureView } from "./PictureView";
import styles from "./showPictureViewer.module.css";

interface PictureViewerOptions {
  /** A web link, or where the picture is stored. */
  path: string;
  /** What it shows. */
  alt: string;
}

/** Shows a picture alone on the whole screen, where it can be enlarged. */
export function showPictureViewer(options: PictureViewerOptions): void {
  openOverlay(<PictureViewer {...options} />, { place: "fill", backdrop: "clear", transition: "appear" });
}

function PictureViewer({ path, alt }: PictureViewerOptions) {
  const overlay = useOverlay();
  const stage = useRef<HTMLDivElement>(null);
  const picture = useRef<HTMLDivElement>(null);
  useEffect(() => followZoom(stage.current!, picture.current!, overlay.goBack), [overlay]);
  return (
    <ActionMenuOverlay showsClose>
      <div ref={stage} className={styles.stage}>
        <div ref={picture} id={overlay.titleId} className={styles.picture}>
          <PictureView
            path={path}
            alt={alt}
            fit="contain"
            fallback={<Icon icon={faImage} size={64} color="rgb(255 255 255 / 40%)" />}
          />
        </div>
      </div>
    </ActionMenuOverlay>
  );
}
