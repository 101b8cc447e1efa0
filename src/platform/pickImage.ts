import { pickFile } from "./pickFile";

/**
 * The reader's own pictures. Both ask the system for a file and answer nothing when the reader changes his mind.
 * Call them right after a tap, and wrap them in `CheckLock.instance.suspendWhile`: the app may be hidden meanwhile.
 */

export function takeCameraPhoto(): Promise<File | undefined> {
  return pickFile({ accept: "image/*", isPhoto: true });
}

export function pickGalleryImage(): Promise<File | undefined> {
  return pickFile({ accept: "image/*" });
}
