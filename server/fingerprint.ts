import { createHash } from "node:crypto";
import { safetyHeaders } from "./headers.ts";

const headers = JSON.stringify(safetyHeaders);

/** Changes with a file's content, and with the headers: caches keep them together. */
export function fingerprint(content: Uint8Array): string {
  return createHash("sha256").update(headers).update(content).digest("base64url").slice(0, 16);
}
