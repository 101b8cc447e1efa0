import { type RefObject, useEffect, useEffectEvent, useState } from "react";
import { listenVisibility } from "@/platform/appVisibility";
import { openBarcodeReader } from "@/platform/barcodes";
import { openCamera } from "@/platform/camera";
import { logError } from "@/platform/log";
import { cutOutWindow } from "./cutOutWindow";

/** Five times a second is enough, and leaves the phone cool. */
const PAUSE_MS = 200;

/** Why no barcode can be scanned: the camera is forbidden, there is none, or what reads barcodes can't be loaded. */
export type ScanFailure = "forbidden" | "noCamera" | "noReader";

/** Shows the camera's picture in a video, and tells of the codes in it. Answers why it can't, if so. */
export function useCodeScanner(
  video: RefObject<HTMLVideoElement | null>,
  /** The codes in one picture. */
  onCodes: (codes: string[]) => void,
): ScanFailure | undefined {
  const [failure, setFailure] = useState<ScanFailure>();
  const tell = useEffectEvent(onCodes);

  useEffect(() => {
    let camera: Promise<() => void> | undefined;
    const open = () => {
      setFailure(undefined);
      const onUnreadable = () => setFailure("noReader");
      camera = startCamera(video.current!, tell, onUnreadable).catch((error) => {
        logError("The camera can't be used", error);
        setFailure(error.name === "NotAllowedError" ? "forbidden" : "noCamera");
        return () => {};
      });
    };
    const close = () => void camera?.then((stop) => stop());
    open();
    const stopListening = listenVisibility((isVisible) => {
      close();
      if (isVisible) open();
    });
    return () => {
      stopListening();
      close();
    };
  }, [video]);
  return failure;
}

async function startCamera(
  video: HTMLVideoElement,
  onCodes: (codes: string[]) => void,
  onUnreadable: () => void,
): Promise<() => void> {
  const close = await openCamera(video, 1280, 720);
  let isOn = true;
  const canvas = document.createElement("canvas");
  async function scan(): Promise<void> {
    const readCodes = await openBarcodeReader();
    while (isOn) {
      const codes = cutOutWindow(video, canvas) ? await readCodes(canvas) : [];
      if (isOn) onCodes(codes);
      await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
    }
  }
  scan().catch((error) => {
    logError("Barcodes can't be read", error);
    if (isOn) onUnreadable();
  });
  return () => {
    isOn = false;
    close();
  };
}
