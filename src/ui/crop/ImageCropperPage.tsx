/*
 * Shows a picture with a movable frame and closes the page with the part inside it, cut to a file.
 * The image arrives as a blob, is shown through an object URL, and its natural size, known once it
 * has loaded, decides the first frame and which shapes are offered. The frame is kept in percent
 * of the picture, so it doesn't depend on how large the picture is drawn. A picture that can't be
 * shown or cut closes the page without a result, after a message has been opened.
 */
import { faCheck, faXmark } from "@fortawesome/free-solid-svg-icons";
import { type SyntheticEvent, useEffect, useState } from "react";
import { centerCrop, makeAspectCrop, type PercentCrop, ReactCrop } from "react-image-crop";
import "react-image-crop/dist/ReactCrop.css";
import { cropImageFile } from "@/platform/cropImageFile";
import { translate } from "@/text/texts";
import { IconTapButton } from "../buttons/IconTapButton";
import { TapArea } from "../buttons/TapArea";
import { showLoadingWhile, showMessageDialog } from "../dialogs/dialogs";
import type { ScreenArgs } from "../navigation/screens";
import { usePage } from "../navigation/useRoute";
import styles from "./ImageCropperPage.module.css";

/**
 * The larger number comes first, so that a portrait can swap the two. The first numbers also serve
 * as React keys below, so they must differ.
 */
const RATIOS = [
  [1, 1],
  [3, 2],
  [4, 3],
  [16, 9],
] as const;

/**
 * The frame before the picture has loaded, and the one that stays when no ratio is given.
 */
const WHOLE: PercentCrop = { unit: "%", x: 0, y: 0, width: 100, height: 100 };

/** The largest part of the picture that has these proportions. */
function largestPart(ratio: number, width: number, height: number): PercentCrop {
  // The side that limits the shape is filled and the other follows from the ratio. For a square in
  // a picture of 1200 by 1600, 0.75 is not above 1, so the width is 100% and the height becomes
  // 75%, with 12.5% left above and below.
  const side = width / height > ratio ? { height: 100 } : { width: 100 };
  return centerCrop(makeAspectCrop({ unit: "%", ...side }, ratio, width, height), width, height);
}

export default function ImageCropperPage({ image, options }: ScreenArgs<"image_cropper_page">) {
  const page = usePage<"image_cropper_page">();
  // Empty until the effect has made the URL; the cropper isn't rendered before that.
  const [url, setUrl] = useState("");
  // Zero until the picture has loaded, which keeps the shape buttons hidden and so keeps
  // `largestPart` from dividing by zero.
  const [size, setSize] = useState({ width: 0, height: 0 });
  const [crop, setCrop] = useState(WHOLE);

  useEffect(() => {
    // The browser holds on to the blob for as long as its URL exists, so the URL is revoked when
    // the image changes or the page goes.
    const made = URL.createObjectURL(image);
    setUrl(made);
    return () => URL.revokeObjectURL(made);
  }, [image]);

  function begin(event: SyntheticEvent<HTMLImageElement>): void {
    const { naturalWidth: width, naturalHeight: height } = event.currentTarget;
    setSize({ width, height });
    // A fixed ratio wins over a merely suggested one; with neither, the whole picture stays
    // selected.
    const ratio = options.aspectRatio ?? options.firstRatio;
    if (ratio) setCrop(largestPart(ratio, width, height));
  }

  function refuse(): void {
    showMessageDialog(translate("imageCrop.unreadable"));
    page.close();
  }

  async function finish(): Promise<void> {
    const { x, y, width, height } = crop;
    // The cropper counts from 0 to 100, the cutting from 0 to 1: a width of 75 becomes 0.75.
    const area = { x: x / 100, y: y / 100, width: width / 100, height: height / 100 };
    // Closes the page itself once the file is there. If the cutting throws, this close isn't
    // reached, `showLoadingWhile` tells the reader and answers `false`, and the page closes
    // empty-handed below.
    const cut = async () => page.close(await cropImageFile(image, area, options));
    // A file that breaks off in the middle shows its beginning, but can't be cut.
    if (!(await showLoadingWhile(cut, translate("imageCrop.unreadable")))) page.close();
  }

  // A portrait is offered upright shapes.
  const isUpright = size.height > size.width;
  const handle = translate("imageCrop.handle");
  return (
    <div className={styles.page}>
      <header className={styles.bar}>
        <IconTapButton icon={faXmark} label={translate("navigation.close")} onTap={() => page.goBack()} />
        <h1 id={page.titleId}>{translate("imageCrop.title")}</h1>
        <IconTapButton icon={faCheck} label={translate("imageCrop.use")} onTap={finish} />
      </header>
      <div className={styles.stage}>
        {url && (
          <ReactCrop
            className={styles.crop}
            crop={crop}
            onChange={(_, percent) => setCrop(percent)}
            aspect={options.aspectRatio}
            circularCrop={options.isCircle}
            keepSelection
            ruleOfThirds
            minWidth={44}
            minHeight={44}
            ariaLabels={{
              cropArea: translate("imageCrop.area"),
              nwDragHandle: handle,
              nDragHandle: handle,
              neDragHandle: handle,
              eDragHandle: handle,
              seDragHandle: handle,
              sDragHandle: handle,
              swDragHandle: handle,
              wDragHandle: handle,
            }}
          >
            <img src={url} alt="" onLoad={begin} onError={refuse} />
          </ReactCrop>
        )}
      </div>
      {!options.aspectRatio && size.width > 0 && (
        <div className={styles.ratios}>
          <TapArea onTap={() => setCrop(WHOLE)}>{translate("imageCrop.original")}</TapArea>
          {RATIOS.map(([long, short]) => {
            // For a portrait, 3:2 turns into 2:3, both in the frame and on the button.
            const [across, down] = isUpright ? [short, long] : [long, short];
            return (
              <TapArea key={long} onTap={() => setCrop(largestPart(across / down, size.width, size.height))}>
                {long === short ? translate("imageCrop.square") : `${across}:${down}`}
              </TapArea>
            );
          })}
        </div>
      )}
    </div>
  );
}
