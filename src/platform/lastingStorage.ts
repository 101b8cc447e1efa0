/**
 * Asks the browser never to clear the reader's data to make room. Some ask the reader, so call it when he has
 * something to lose. Answers whether the data stay.
 */
export async function askForLastingStorage(): Promise<boolean> {
  const { storage } = navigator;
  return (await storage.persisted()) || storage.persist();
}
