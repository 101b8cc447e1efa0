const DATABASE = "verolind-handles";
const STORE = "handles";

/** The browser's own database: no other place takes the handle of a folder that the reader has opened to us. */
function openStore(mode: IDBTransactionMode): Promise<IDBObjectStore> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open(DATABASE, 1);
    request.onupgradeneeded = () => request.result.createObjectStore(STORE);
    request.onsuccess = () => resolve(request.result.transaction(STORE, mode).objectStore(STORE));
    request.onerror = () => reject(request.error);
  });
}

function answerOf<T>(request: IDBRequest<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}

export async function keepHandle(name: string, handle: FileSystemDirectoryHandle): Promise<void> {
  await answerOf((await openStore("readwrite")).put(handle, name));
}

export async function keptHandle(name: string): Promise<FileSystemDirectoryHandle | undefined> {
  return answerOf((await openStore("readonly")).get(name));
}
