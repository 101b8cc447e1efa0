export type ToFileWriter = BlobPart | "end";
/** Nothing when all is well. */
export type FromFileWriter = { name: string; message: string } | undefined;

/** A file is named by its path, and comes with a port for its parts: each is answered before the next is sent. */
self.onmessage = ({ data: path, ports: [port] }: MessageEvent<string[]>) => {
  const opened = open(path);
  let size = 0;
  port!.onmessage = async ({ data }: MessageEvent<ToFileWriter>) => {
    let failure: FromFileWriter;
    try {
      const file = await opened;
      if (data === "end") file.close();
      else size = await append(file, size, data);
    } catch (error) {
      const { name, message } = error as Error;
      failure = { name, message };
      // Else it could not be removed.
      await opened.then((file) => file.close()).catch(() => {});
    }
    port!.postMessage(failure);
  };
};
self.postMessage("ready");

async function open(path: string[]): Promise<FileSystemSyncAccessHandle> {
  let folder = await navigator.storage.getDirectory();
  for (const name of path.slice(0, -1)) folder = await folder.getDirectoryHandle(name);
  return (await folder.getFileHandle(path.at(-1)!)).createSyncAccessHandle();
}

async function append(file: FileSystemSyncAccessHandle, at: number, part: BlobPart): Promise<number> {
  const reader = new Response(part).body!.getReader();
  for (;;) {
    const { value } = await reader.read();
    if (!value) return at;
    if (file.write(value, { at }) < value.length)
      throw new DOMException("The disk is full", "QuotaExceededError");
    at += value.length;
  }
}
