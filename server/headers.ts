import type { ServerSettings } from "./settings.ts";

/** Sent with every answer. A worker obeys the policy that came with its own script. */
export function safetyHeaders(settings: ServerSettings): Record<string, string> {
  return {
    "Content-Security-Policy": contentPolicy(settings),
    // So that the app notices when the reader closes the window in which he signs in.
    "Cross-Origin-Opener-Policy": "same-origin-allow-popups",
    "Cross-Origin-Resource-Policy": "same-origin",
    "Referrer-Policy": "no-referrer",
    "X-Content-Type-Options": "nosniff",
  };
}

function contentPolicy({ google, textRecognition }: ServerSettings): string {
  return [
    "default-src 'self'",
    "script-src 'self' 'wasm-unsafe-eval'",
    "worker-src 'self'",
    "img-src 'self' blob: data:",
    // The one style that react-aria-components puts into the page: no wait for a second tap.
    "style-src 'self' 'sha256-38RhXrc7EdReTKsOm23ZPOCUgniTUUcjky8QOOrQx6o='",
    // The pictures of a note are read again when it is shared as a picture. Backups go straight to the reader's own drive.
    ["connect-src 'self' blob:", google?.api, textRecognition && new URL(textRecognition.url).origin]
      .filter(Boolean)
      .join(" "),
    // Pages of the web, such as the terms of use, are shown in a sealed frame.
    "frame-src https:",
    "object-src 'none'",
    "base-uri 'none'",
    "frame-ancestors 'none'",
  ].join("; ");
}
