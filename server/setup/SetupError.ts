/** Something that whoever runs the server has to put right. The message names it, and says what to write. */
export class SetupError extends Error {
  override name = "SetupError";

  constructor(setting: string, message: string) {
    super(`${setting}: ${message}`);
  }
}

/** Runs a program's work. What its user can put right is told in a line, without the way through the code. */
export async function explainSetup<T>(work: () => Promise<T>): Promise<T> {
  try {
    return await work();
  } catch (error) {
    if (!(error instanceof SetupError)) throw error;
    console.error(error.message);
    process.exit(1);
  }
}
