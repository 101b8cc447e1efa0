/**
 * Whether a key is meant for a word that is being composed, as in Japanese. Safari says so only by the key's number: it has
 * taken the word before it tells of the key that ends it.
 */
export function isComposing(event: KeyboardEvent): boolean {
  return event.isComposing || event.keyCode === 229;
}
