import type { FromFileWriter, ToFileWriter } from "./fileWriterWorker";

/** Writes a new file of the private file system, whose path from the root is given as well. */
export async function openForWriting(file: FileSystemFileHandle, path: string[]): Promise<WritableStream> {
  return "createWritable" in file ? file.createWritable() : writeInWorker(path);
}

let worker: Promise<Worker> | undefined;

/** Before iOS 26, only workers can write on an iPhone. */
async function writeInWorker(path: string[]): Promise<WritableStream> {
  worker ??= openWorker();
  worker.catch(() => {
    worker = undefined;
  });
  const { port1: port, port2 } = new MessageChannel();
  (await worker).postMessage(path, [port2]);
  const tell = (message: ToFileWriter) =>
    new Promise<void>((resolve, reject) => {
      port.onmessage = ({ data: failure }: MessageEvent<FromFileWriter>) =>
        failure ? reject(new DOMException(failure.message, failure.name)) : resolve();
      port.postMessage(message);
    });
  const end = () => tell("end").finally(() => port.close());
  return new WritableStream({ write: tell, close: end, abort: end });
}

function openWorker(): Promise<Worker> {
  const worker = new Worker(new URL("./fileWriterWorker.ts", import.meta.url), { type: "module" });
  return new Promise((resolve, reject) => {
    worker.onmessage = () => resolve(worker);
    worker.onerror = ({ message }) => reject(new Error(message));
  });
}
