type JsonMap = Record<string, unknown>;

/** The server answered, and refuses. */
export class CloudError extends Error {
  override name = "CloudError";

  constructor(
    /** "not-signed-in", "too-large", "object-not-found" ... */
    readonly code: string,
    readonly status: number,
  ) {
    super(code);
  }
}

/** No answer, or not one of our server: there is no network, it is down, or a hotel wants us to log in first. */
export class UnreachableError extends Error {
  override name = "UnreachableError";

  constructor(cause?: unknown) {
    super("Unstable network connection", { cause });
  }
}

export interface CloudRequest {
  method?: "GET" | "POST" | "PUT" | "PATCH" | "DELETE" | "HEAD";
  /** Sent as JSON. */
  json?: unknown;
  body?: BodyInit;
  headers?: Record<string, string>;
  /** How long to wait for the answer; 0 for as long as it takes. */
  timeout?: number;
}

const TIMEOUT_MS = 30_000;

/** Set by our server on each answer below "/api". */
const MARK = "Cloud";

/** The way to the app's own server. The browser sends the session along, which no script can read. */
export class CloudConnection {
  constructor(private readonly send: typeof fetch = (input, init) => fetch(input, init)) {}

  /** The answer as JSON. */
  async ask<T = JsonMap>(path: string, request: CloudRequest = {}): Promise<T> {
    const answer = await this.request(path, request);
    try {
      return await answer.json();
    } catch (error) {
      throw new UnreachableError(error);
    }
  }

  async request(path: string, request: CloudRequest = {}): Promise<Response> {
    const answer = await this.sendOrFail(path, request);
    if (answer.headers.get(MARK) === null) throw new UnreachableError(`Answered ${answer.status}`);
    if (answer.ok) return answer;
    // Whatever a server in trouble says, it says about itself.
    if (answer.status >= 500 && answer.status !== 507)
      throw new UnreachableError(`Answered ${answer.status}`);
    const { error, code } = await answer.json().catch(() => ({}));
    throw new CloudError(String(code ?? error ?? answer.status), answer.status);
  }

  private async sendOrFail(
    path: string,
    { method = "GET", json, body, headers, timeout = TIMEOUT_MS }: CloudRequest,
  ): Promise<Response> {
    try {
      return await this.send(`/api/${path}`, {
        method,
        body: json === undefined ? body : JSON.stringify(json),
        headers: json === undefined ? headers : { "Content-Type": "application/json", ...headers },
        signal: timeout > 0 ? AbortSignal.timeout(timeout) : undefined,
        cache: "no-store",
      });
    } catch (error) {
      throw new UnreachableError(error);
    }
  }
}
