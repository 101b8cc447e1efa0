export interface StoreRequest {
  url: string;
  method?: "GET" | "POST";
  headers?: Record<string, string>;
  body?: string;
}

export interface StoreAnswer {
  status: number;
  headers: Headers;
  content: ArrayBuffer;
}

/** So often at most our server asks the reader to wait because there were too many questions. */
const MOST_WAITS = 5;

/** Asks a book store, by way of our server: a browser lets a page speak only to its own. */
export async function askStore(request: StoreRequest, milliseconds: number): Promise<StoreAnswer> {
  for (let waits = 0; ; waits++) {
    const answer = await fetch("/api/store", {
      method: "POST",
      headers: { "Content-Type": "application/json" },
      body: JSON.stringify(request),
      signal: AbortSignal.timeout(milliseconds),
    });
    if (answer.status === 429 && waits < MOST_WAITS) {
      const seconds = Number(answer.headers.get("Retry-After")) || 1;
      await new Promise((resolve) => setTimeout(resolve, seconds * 1000));
      continue;
    }
    const told = answer.headers.get("Store-Answer");
    if (!answer.ok || !told) throw new Error(`The server can't ask the store: ${answer.status}`);
    const { status, headers } = JSON.parse(decodeURIComponent(told));
    return { status, headers: new Headers(headers), content: await answer.arrayBuffer() };
  }
}
