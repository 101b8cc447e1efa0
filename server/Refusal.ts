/** Ends a request with an answer that says why. */
export class Refusal extends Error {
  constructor(
    readonly status: 400 | 413 | 503 | 507,
    readonly code: string,
  ) {
    super(code);
  }
}
