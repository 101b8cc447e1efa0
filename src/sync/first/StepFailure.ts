import { CloudError } from "@/cloud/CloudConnection";

/** A step of a first sync that could not be done. What is finished stays so, and the reader can try again. */
export class StepFailure<Status extends string = string> extends Error {
  constructor(
    readonly status: Status | "needToLogin",
    cause?: unknown,
  ) {
    super(cause instanceof Error ? cause.message : String(cause ?? ""), { cause });
  }
}

/** Names the failure of a step, unless one of its parts has a name already. */
export async function doStep<Status extends string, T>(status: Status, work: () => Promise<T>): Promise<T> {
  try {
    return await work();
  } catch (error) {
    if (error instanceof StepFailure) throw error;
    const isSignedOut = error instanceof CloudError && error.status === 401;
    throw new StepFailure(isSignedOut ? "needToLogin" : status, error);
  }
}

/** Tells how far a step is, from 0 to 1. */
export type TellStep<Step extends string> = (step: Step, progress: number) => void;
