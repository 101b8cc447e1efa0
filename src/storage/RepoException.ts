/** An error that callers tell from others by its code. */
export class RepoException extends Error {
  override readonly name = "RepoException";

  constructor(
    readonly code: string,
    readonly text: string,
    cause?: unknown,
  ) {
    super(`${text} (${code})`, { cause });
  }

  override toString(): string {
    return this.message;
  }
}
