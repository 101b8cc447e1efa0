import { faXmark } from "@fortawesome/free-solid-svg-icons";
import { useEffect, useRef, useState } from "react";
import { openCamera } from "@/platform/camera";
import { logError } from "@/platform/log";
import { lookupText, translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { UnderlinedTextButton } from "@/ui/buttons/UnderlinedTextButton";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import { Icon } from "@/ui/icons/Icon";
import { usePage } from "@/ui/navigation/useRoute";
import styles from "./OcrCameraPage.module.css";
import { photographVideo } from "./photographVideo";

declare module "@/ui/navigation/screens" {
  interface Screens {
    /** Closes with a photo that was taken without a sound, or because there is no camera to take it with. */
    ocr_camera: { result: File | "otherCamera" };
  }
}

/** A quiet camera, for readers among others. */
export default function OcrCameraPage() {
  const page = usePage<"ocr_camera">();
  const video = useRef<HTMLVideoElement>(null);
  const [failure, setFailure] = useState<"forbidden" | "missing">();

  useEffect(() => {
    const camera = openCamera(video.current!, 2048, 1536).catch((error) => {
      logError("The camera can't be used", error);
      setFailure(error.name === "NotAllowedError" ? "forbidden" : "missing");
      return () => {};
    });
    return () => void camera.then((stop) => stop());
  }, []);

  const capture = () =>
    tellIfFailing(async () => page.close(await photographVideo(video.current!)), lookupText("processError"));

  return (
    <div className={styles.page}>
      <h1 id={page.titleId} className={styles.title}>
        {translate("notes.ocrFromCamera")}
      </h1>
      <video ref={video} className={styles.picture} muted playsInline />
      {failure && (
        <div className={styles.failure}>
          <p role="alert">
            {translate(failure === "forbidden" ? "permission.camera" : "barcodeScanning.noCamera")}
          </p>
          <UnderlinedTextButton onTap={() => page.close("otherCamera")}>
            {translate("notes.ocr.otherCamera")}
          </UnderlinedTextButton>
        </div>
      )}
      <TapArea className={styles.close} aria-label={lookupText("close")} onTap={() => page.close()}>
        <Icon icon={faXmark} size={24} />
      </TapArea>
      {!failure && (
        <TapArea className={styles.shutter} aria-label={translate("notes.ocr.takePhoto")} onTap={capture} />
      )}
    </div>
  );
}
