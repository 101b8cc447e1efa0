interface Size {
  width: number;
  height: number;
}

interface Area extends Size {
  left: number;
  top: number;
}

/** The window that the reader holds a barcode into, on a screen of that width. */
export function scanWindow(screenWidth: number): Size {
  return { width: 0.8 * screenWidth, height: 0.48 * screenWidth };
}

/** Nobody holds a book exactly into the window. */
const MARGIN = 0.25;

/**
 * Where the window lies in the camera's picture, which fills the screen and is cut off at two of its sides. The middle of
 * the window is a tenth of the screen's height above that of the screen.
 */
export function windowInPicture(picture: Size, screen: Size): Area {
  const scale = Math.max(screen.width / picture.width, screen.height / picture.height);
  const { width, height } = scanWindow(screen.width);
  const size = {
    width: Math.min((width * (1 + MARGIN)) / scale, picture.width),
    height: Math.min((height * (1 + MARGIN)) / scale, picture.height),
  };
  const middle = picture.height / 2 - (0.1 * screen.height) / scale;
  const top = Math.min(Math.max(middle - size.height / 2, 0), picture.height - size.height);
  return { ...size, left: (picture.width - size.width) / 2, top };
}
