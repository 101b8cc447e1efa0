import { CloudConnection, CloudError, UnreachableError } from "@/cloud/CloudConnection";
import type { OcrAnnotations } from "@/model/notes/ocrWords";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";

/** As the service describes a word. */
interface Annotation {
  description: string;
  boundingPoly?: { vertices: { x?: number; y?: number }[] };
}

const hexText = (bytes: Uint8Array) => [...bytes].map((byte) => byte.toString(16).padStart(2, "0")).join("");

const bytesOf = (hex: string) =>
  Uint8Array.from(hex.match(/[\da-f]{2}/gi) ?? [], (pair) => Number.parseInt(pair, 16));

/** Lets the service read a page that whoever runs the server has chosen; null when there is none that can be reached. */
export async function readByService(picture: Blob, signal: AbortSignal): Promise<OcrAnnotations | null> {
  const key = crypto.getRandomValues(new Uint8Array(32));
  const access = await askForAccess(hexText(key));
  if (!access) return null;
  const form = new FormData();
  form.append("image", picture, "page.jpg");
  form.append("tok", access.token);
  const answer = await fetch(access.address, { method: "POST", body: form, signal }).catch((error) => {
    signal.throwIfAborted();
    logError("The service can't be reached", error);
    return null;
  });
  if (!answer) return null;
  if (answer.status !== 200) throw new Error(`status: ${answer.status}`);
  const { status, result, message } = await answer.json();
  if (status !== "S") throw new Error(String(message));
  return annotationsOf(JSON.parse(await openResult(String(result), key)).ocr);
}

async function askForAccess(secretKey: string): Promise<{ address: string; token: string } | null> {
  try {
    return await locate(CloudConnection).ask("text-token", { method: "POST", json: { secretKey } });
  } catch (error) {
    // The server has none, or was asked too often: then the device reads the page.
    const isRefused = error instanceof CloudError && [404, 429].includes(error.status);
    if (error instanceof UnreachableError || isRefused) return null;
    throw error;
  }
}

/** The answer is sealed with the key that went along with the question. */
async function openResult(result: string, key: Uint8Array<ArrayBuffer>): Promise<string> {
  const [start, sealed] = result.split(".");
  if (!start || !sealed) throw new Error("Invalid response");
  const opener = await crypto.subtle.importKey("raw", key, "AES-CBC", false, ["decrypt"]);
  const how = { name: "AES-CBC", iv: bytesOf(start) };
  const text = await crypto.subtle.decrypt(how, opener, bytesOf(sealed)).catch(() => {
    throw new Error("Invalid response");
  });
  return new TextDecoder().decode(text);
}

function annotationsOf(annotations: readonly Annotation[]): OcrAnnotations {
  const [whole, ...pieces] = annotations;
  return {
    text: whole?.description ?? "",
    pieces: pieces.flatMap(({ description, boundingPoly }) => {
      const [start, , end] = boundingPoly?.vertices ?? [];
      // A word without a place can't be tapped.
      if (!start || !end) return [];
      return [
        { text: description, left: start.x ?? 0, top: start.y ?? 0, right: end.x ?? 0, bottom: end.y ?? 0 },
      ];
    }),
  };
}
