import { isJsonMap, type JsonMap } from "@/model/JsonMap";

/** A request made once before the first search, for the cookie that a store wants to see. */
export interface PreSearchRequest {
  url: string;
  extractCookie: { headerName: string; pattern: string; cookieTemplate: string } | null;
}

/** How a store wants to be asked and read, as its script says. */
export interface ParserApiConfig {
  removeParenthesesInTitle: boolean;
  removeSquareBracketsInTitle: boolean;
  /** A search for an ISBN may lead straight to the book's page. */
  parseDetailOnEmptyList: boolean;
  networkTimeoutInSeconds: number;
  addRefererOnDetailHeader: boolean;
  /** The first link of a book is for the reader alone; there is nothing in it for the detail script. */
  isFirstDetailForReaders: boolean;
  supportsAdultFilter: boolean;
  detailRequestHeaders: Record<string, string>;
  preSearchRequest: PreSearchRequest | null;
}

const LONGEST_TIMEOUT = 10;

export function readParserApiConfig(map: JsonMap): ParserApiConfig {
  const truth = (key: string, orElse: boolean) => (typeof map[key] === "boolean" ? map[key] : orElse);
  const seconds = Number(map.networkTimeoutInSeconds);
  const request = map.preSearchRequest;
  return {
    removeParenthesesInTitle: truth("removeParenthesesInTitle", true),
    removeSquareBracketsInTitle: truth("removeSquareBracketsInTitle", true),
    parseDetailOnEmptyList: truth("parseDetailOnEmptyList", true),
    networkTimeoutInSeconds: seconds > 0 ? Math.min(seconds, LONGEST_TIMEOUT) : LONGEST_TIMEOUT,
    addRefererOnDetailHeader: truth("addRefererOnDetailHeader", false),
    isFirstDetailForReaders: truth("isFirstDetailForReaders", false),
    supportsAdultFilter: truth("supportsAdultFilter", false),
    detailRequestHeaders: readHeaders(map.detailRequestHeaders),
    preSearchRequest: isJsonMap(request) ? readPreSearchRequest(request) : null,
  };
}

/** Header names with their texts; whatever else is there is turned into text. */
export function readHeaders(value: unknown): Record<string, string> {
  if (!isJsonMap(value)) return {};
  return Object.fromEntries(Object.entries(value).map(([name, text]) => [name, String(text)]));
}

function readPreSearchRequest({ url, extractCookie: rule }: JsonMap): PreSearchRequest {
  const text = (value: unknown) => (typeof value === "string" ? value : "");
  return {
    url: text(url),
    extractCookie: isJsonMap(rule)
      ? {
          headerName: text(rule.headerName),
          pattern: text(rule.pattern),
          cookieTemplate: text(rule.cookieTemplate),
        }
      : null,
  };
}
