/** The seed of a pattern that belongs to some words: a whole number, the same for the same text everywhere. */
export function seedOfText(text: string): number {
  let hash = 0;
  for (let i = 0; i < text.length; i++) hash = (Math.imul(hash, 31) + text.charCodeAt(i)) | 0;
  return hash >>> 1;
}
