/**
 * The reader's own pictures. Both ask the system for a file and answer nothing when the reader changes his mind.
 * Call them right after a tap, and wrap them in `CheckLock.instance.suspendWhile`: the app may be hidden meanwhile.
 */

export function takeCameraPhoto(): Promise<File | undefined> {
  return chooseImage("environment");
}

export function pickGalleryImage(): Promise<File | undefined> {
  return chooseImage();
}

function chooseImage(camera = ""): Promise<File | undefined> {
  const input = document.createElement("input");
  input.type = "file";
  input.accept = "image/*";
  input.capture = camera;
  input.hidden = true;
  // Some browsers forget an input that is nowhere on the page, and never answer.
  document.body.append(input);
  return new Promise<File | undefined>((resolve) => {
    input.onchange = () => resolve(input.files?.[0]);
    input.oncancel = () => resolve(undefined);
    input.click();
  }).finally(() => input.remove());
}
