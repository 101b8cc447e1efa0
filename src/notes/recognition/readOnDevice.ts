import type { Page, Worker } from "tesseract.js";
import type { OcrAnnotations } from "@/model/notes/ocrWords";
import { ENGINE_FOLDER } from "./engineFolder";

/** What reading takes can't be fetched, for want of a network or because the server is away. */
export class EngineMissingError extends Error {}

const CORE = "tesseract-core-simd-lstm";
/** Japanese that is surer than this was not read across its lines. */
const SURE = 90;
const WITHOUT_BLANKS = ["jpn", "jpn_vert", "chi_sim"];

/** Reads a page on the device itself. Each language is fetched when it is first needed. */
export async function readOnDevice(
  picture: Blob,
  language: string,
  signal: AbortSignal,
): Promise<OcrAnnotations> {
  const page = await readPage(picture, language, signal);
  if (language !== "jpn" || page.confidence >= SURE) return annotationsOf(page);
  // Novels run downwards.
  const downwards = await readPage(picture, "jpn_vert", signal, { tessedit_pageseg_mode: "5" }).catch(
    (error) => {
      // Without a network, what was read across is better than nothing.
      if (error instanceof EngineMissingError && !signal.aborted && page.text.trim() !== "") return page;
      throw error;
    },
  );
  return annotationsOf(downwards.confidence > page.confidence ? downwards : page);
}

async function readPage(
  picture: Blob,
  language: string,
  signal: AbortSignal,
  options: Record<string, string> = {},
): Promise<Page> {
  const worker = await startEngine(language, signal);
  const stop = () => void worker.terminate();
  signal.addEventListener("abort", stop);
  try {
    signal.throwIfAborted();
    const blanks = WITHOUT_BLANKS.includes(language) ? { preserve_interword_spaces: "1" } : {};
    await worker.setParameters({ ...blanks, ...options } as Parameters<Worker["setParameters"]>[0]);
    return (await worker.recognize(picture, {}, { blocks: true, text: true })).data;
  } finally {
    signal.removeEventListener("abort", stop);
    await worker.terminate();
  }
}

async function startEngine(language: string, signal: AbortSignal): Promise<Worker> {
  const folder = new URL(`/${ENGINE_FOLDER}`, location.href).href;
  const files = ["worker.js", `${CORE}.js`, `${CORE}.wasm`, `${language}.traineddata`];
  // One that misses a file neither starts nor can be ended. What was fetched once is kept by the browser.
  const [{ createWorker }] = await Promise.all([
    import("tesseract.js"),
    ...files.map((name) => fetchWhole(`${folder}/${name}`, signal)),
  ]).catch((cause) => {
    throw new EngineMissingError("The engine can't be fetched", { cause });
  });
  return new Promise((resolve, reject) => {
    const options = {
      workerPath: `${folder}/worker.js`,
      workerBlobURL: false,
      corePath: `${folder}/${CORE}.js`,
      langPath: folder,
      gzip: false,
      cacheMethod: "none",
      // It tells only here of what fails on the way.
      errorHandler: reject,
    };
    createWorker(language, 1, options).then(resolve, reject);
  });
}

async function fetchWhole(address: string, signal: AbortSignal): Promise<void> {
  const answer = await fetch(address, { signal });
  if (!answer.ok) throw new Error(`${address}: ${answer.status}`);
  await answer.arrayBuffer();
}

function annotationsOf({ text, blocks }: Page): OcrAnnotations {
  const words = (blocks ?? [])
    .flatMap(({ paragraphs }) => paragraphs)
    .flatMap(({ lines }) => lines)
    .flatMap((line) => line.words);
  return {
    text,
    pieces: words.map(({ text: word, bbox: { x0, y0, x1, y1 } }) => ({
      text: word,
      left: x0,
      top: y0,
      right: x1,
      bottom: y1,
    })),
  };
}
