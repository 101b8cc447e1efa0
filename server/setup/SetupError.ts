/** Something that whoever runs the server has to put right. The message names it, and says what to write. */
export class SetupError extends Error {
  override name = "SetupError";

  constructor(setting: string, message: string) {
    super(`${setting}: ${message}`);
  }
}

/** Of the disk, of the embedded database, and of PostgreSQL. */
const FULL_CODES = ["ENOSPC", "EDQUOT", "SQLITE_FULL", "53100"];

export const isDiskFull = (error: unknown) =>
  FULL_CODES.includes((error as NodeJS.ErrnoException).code ?? "");

/** Runs a program's work. What its user can put right is told in a line, without the way through the code. */
export async function explainSetup<T>(work: () => Promise<T>): Promise<T> {
  try {
    return await work();
  } catch (error) {
    if (!(error instanceof SetupError) && !isDiskFull(error)) throw error;
    console.error(isDiskFull(error) ? "The disk is full. Make room there first" : (error as Error).message);
    process.exit(1);
  }
}
