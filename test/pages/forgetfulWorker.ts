import "@/platform/databaseWorker";

/** The databases' worker, whose files can be closed by the test as an iPhone closes those of an app that rests. */
const opened: FileSystemSyncAccessHandle[] = [];
const { createSyncAccessHandle } = FileSystemFileHandle.prototype;
FileSystemFileHandle.prototype.createSyncAccessHandle = async function () {
  const file = await createSyncAccessHandle.call(this);
  opened.push(file);
  return file;
};

new BroadcastChannel("close files").onmessage = () => {
  for (const file of opened) file.close();
};
