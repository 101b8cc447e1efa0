import { driveFailure } from "./GoogleBackupAccount";

const MIB = 2 ** 20;
const TRIES = 5;
const UNFINISHED = 308;

/** Large archives in large parts, all of sizes that the Drive takes. */
export function partSize(size: number): number {
  if (size > 100 * MIB) return 100 * MIB;
  return size > 10 * MIB ? 10 * MIB : MIB;
}

/** Sends a file in parts to the address that the Drive has given for it. After a break it goes on where it was. */
export async function uploadInParts(
  address: string,
  file: Blob,
  tellShare: (share: number) => void = () => {},
): Promise<void> {
  const step = partSize(file.size);
  let sent = 0;
  let failures = 0;
  for (;;) {
    const part = file.slice(sent, sent + step);
    const range = `bytes ${sent}-${sent + part.size - 1}/${file.size}`;
    let answer = await send(address, part, range, (bytes) => tellShare((sent + bytes) / file.size));
    while (answer.status === 0 || answer.status >= 500) {
      // Fails when the file itself can't be read any more: no further try would help.
      if (failures === 0) await part.stream().pipeTo(new WritableStream());
      if (++failures >= TRIES) throw driveFailure(answer.status);
      await new Promise((wait) => setTimeout(wait, 500 * 2 ** failures));
      // Asks how much has arrived.
      answer = await send(address, null, `bytes */${file.size}`);
    }
    if (answer.status === 200 || answer.status === 201) return tellShare(1);
    if (answer.status !== UNFINISHED) throw driveFailure(answer.status, answer.text);
    if (answer.arrived > sent) failures = 0;
    else if (++failures >= TRIES) throw new Error("The backup doesn't arrive");
    sent = answer.arrived;
  }
}

/** By the older interface: the newer one doesn't tell how far it is. Status 0 stands for no answer. */
function send(
  address: string,
  part: Blob | null,
  range: string,
  tellSent: (bytes: number) => void = () => {},
): Promise<{ status: number; text: string; arrived: number }> {
  return new Promise((resolve) => {
    const request = new XMLHttpRequest();
    request.open("PUT", address);
    request.setRequestHeader("Content-Range", range);
    request.upload.onprogress = ({ loaded }) => tellSent(loaded);
    request.onloadend = () => {
      const last = /-(\d+)$/.exec(request.getResponseHeader("Range") ?? "");
      const { status, responseText: text } = request;
      resolve({ status, text, arrived: last ? Number(last[1]) + 1 : 0 });
    };
    request.send(part);
  });
}
