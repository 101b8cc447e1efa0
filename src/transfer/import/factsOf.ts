/** What a file tells: what is empty there says nothing. */
export function factsOf<T extends object>(fields: T): Partial<T> {
  const isTold = (value: unknown) => (Array.isArray(value) ? value.length > 0 : Boolean(value));
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => isTold(value))) as Partial<T>;
}
