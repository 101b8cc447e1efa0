import { readSettings } from "./settings.ts";

/** Backups go from the app straight to the reader's own drive. */
const { google, textRecognition } = readSettings();

const contentPolicy = [
  "default-src 'self'",
  "script-src 'self' 'wasm-unsafe-eval'",
  "worker-src 'self'",
  "img-src 'self' blob: data:",
  // The one style that react-aria-components puts into the page: no wait for a second tap.
  "style-src 'self' 'sha256-38RhXrc7EdReTKsOm23ZPOCUgniTUUcjky8QOOrQx6o='",
  // The pictures of a note are read again when it is shared as a picture.
  ["connect-src 'self' blob:", google?.api, textRecognition && new URL(textRecognition.url).origin]
    .filter(Boolean)
    .join(" "),
  // Pages of the web, such as the terms of use, are shown in a sealed frame.
  "frame-src https:",
  "object-src 'none'",
  "base-uri 'none'",
  "frame-ancestors 'none'",
].join("; ");

/** Sent with every answer. A worker obeys the policy that came with its own script. */
export const safetyHeaders: Record<string, string> = {
  "Content-Security-Policy": contentPolicy,
  // So that the app notices when the reader closes the window in which he signs in.
  "Cross-Origin-Opener-Policy": "same-origin-allow-popups",
  "Cross-Origin-Resource-Policy": "same-origin",
  "Referrer-Policy": "no-referrer",
  "X-Content-Type-Options": "nosniff",
};
