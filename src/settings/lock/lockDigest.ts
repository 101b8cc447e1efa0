const ITERATIONS = 210_000;

/** A lock code as it is stored. This takes long on purpose: there are only ten thousand codes to try. */
export async function digestLockCode(
  digits: string,
  salt: string = crypto.randomUUID(),
  iterations = ITERATIONS,
): Promise<string> {
  const encoder = new TextEncoder();
  const key = await crypto.subtle.importKey("raw", encoder.encode(digits), "PBKDF2", false, ["deriveBits"]);
  const method = { name: "PBKDF2", hash: "SHA-512", salt: encoder.encode(salt), iterations };
  const digest = await crypto.subtle.deriveBits(method, key, 256);
  return `${iterations}:${salt}:${btoa(String.fromCharCode(...new Uint8Array(digest)))}`;
}

export async function isLockCode(digits: string, stored: string): Promise<boolean> {
  const [iterations, salt] = stored.split(":");
  return (await digestLockCode(digits, salt, Number(iterations))) === stored;
}
