interface FileChoice {
  /** The types that are offered: "image/*". */
  accept?: string;
  /** Whether a phone takes a new picture with its camera instead. */
  isPhoto?: boolean;
}

/** Lets the reader choose one of the device's files. Resolves with nothing when he thinks better of it. */
export function pickFile({ accept = "", isPhoto = false }: FileChoice = {}): Promise<File | undefined> {
  const input = document.createElement("input");
  input.type = "file";
  input.accept = accept;
  // Even an empty value would open the camera.
  if (isPhoto) input.setAttribute("capture", "environment");
  input.hidden = true;
  // Some browsers forget a field that isn't on the page.
  document.body.append(input);
  return new Promise((resolve) => {
    const end = () => {
      input.remove();
      resolve(input.files?.[0]);
    };
    input.addEventListener("change", end);
    input.addEventListener("cancel", end);
    input.click();
  });
}
