import { logDebug } from "@/platform/log";

/** "euc-kr" is what browsers call the Korean code page 949. */
const ATTEMPTS = [
  { encoding: "utf-8", failure: "UTF-8 decode failed: " },
  { encoding: "euc-kr", failure: "CP949 decode failed: " },
];

/** The text of a file from anywhere. Only UTF-8 can tell by itself that a text is not written in it, so it is tried first. */
export function decodeImportText(bytes: Uint8Array): string {
  const [first, second] = bytes;
  if (first === 0xff && second === 0xfe) return new TextDecoder("utf-16le").decode(bytes);
  if (first === 0xfe && second === 0xff) return new TextDecoder("utf-16be").decode(bytes);
  for (const { encoding, failure } of ATTEMPTS) {
    try {
      return new TextDecoder(encoding, { fatal: true }).decode(bytes);
    } catch (error) {
      logDebug(failure + error);
    }
  }
  return new TextDecoder("latin1").decode(bytes);
}
