import type { StoreAnswer, StoreRequest } from "@/cloud/askStore";
import { isJsonMap, type JsonMap } from "@/model/JsonMap";
import { logError } from "@/platform/log";
import { decodeByContentType } from "./decodeByContentType";
import { readHeaders } from "./ParserApiConfig";

interface Tools {
  ask: (request: StoreRequest) => Promise<StoreAnswer>;
  /** Hands an answer to a function of the script. */
  parse: (callback: string, text: string) => Promise<string | null>;
}

/** Some book pages fetch a part of their words later. Their script names that request, and reads its answer, too. */
export async function postFetch(book: JsonMap, { ask, parse }: Tools): Promise<JsonMap> {
  const { _post_fetch: request, ...known } = book;
  if (!isJsonMap(request)) return known;
  try {
    const { url, body = "", callback = "parsePostResponse", headers } = request;
    if (!/^[\w$]+$/.test(callback)) return known;
    const answer = await ask({
      method: "POST",
      url: String(url),
      body: String(body),
      headers: { "Content-Type": "application/x-www-form-urlencoded", ...readHeaders(headers) },
    });
    const text = answer.status === 200 ? decodeByContentType(answer) : "";
    const more: unknown = JSON.parse((text && (await parse(callback, text))) || "null");
    return isJsonMap(more) ? { ...known, ...withoutEmpty(more) } : known;
  } catch (error) {
    logError("[JsBookDetailParser] post fetch error: ", error);
    return known;
  }
}

function withoutEmpty(map: JsonMap): JsonMap {
  const isEmpty = (value: unknown) =>
    value === null || value === "" || (Array.isArray(value) && !value.length);
  return Object.fromEntries(Object.entries(map).filter(([, value]) => !isEmpty(value)));
}
