import type { StoreKeys } from "../settings.ts";

/** The book stores that the app searches. Their parts, such as "m." or "search.", belong to them. */
const HOSTS = [
  "agapea.com",
  "aladin.co.kr",
  "amazon.co.jp",
  "books.com.tw",
  "books.rakuten.co.jp",
  "bookvoed.ru",
  "dangdang.com",
  "goodreads.com",
  "kingstone.com.tw",
  "labirint.ru",
  "libraccio.it",
  "openlibrary.org",
  "placedeslibraires.fr",
  "ridibooks.com",
  "thalia.de",
  "yes24.com",
];

/** The store that an address belongs to. */
export const storeOf = ({ host }: URL) => HOSTS.find((store) => `.${host}`.endsWith(`.${store}`)) ?? host;

interface OpenInterface {
  host: string;
  path: string;
  /** What names the key in a request. */
  parameter: string;
  key: keyof StoreKeys;
}

/** These ask for a key, which stays on the server. */
const OPEN_INTERFACES: OpenInterface[] = [
  { host: "www.aladin.co.kr", path: "/ttb/api/", parameter: "ttbkey", key: "aladin" },
  {
    host: "app.rakuten.co.jp",
    path: "/services/api/Books",
    parameter: "applicationId",
    key: "rakuten",
  },
];

/** The address as a store is asked for it, or nothing when it belongs to none, or when its key is missing. */
export function storeAddress(link: string, keys: StoreKeys): URL | undefined {
  if (!URL.canParse(link)) return undefined;
  const url = new URL(link.replace(/^http:/i, "https:"));
  if (url.protocol !== "https:" || url.port !== "" || url.username !== "" || url.password !== "")
    return undefined;

  const open = OPEN_INTERFACES.find(({ host, path }) => url.host === host && url.pathname.startsWith(path));
  if (!open) return HOSTS.some((host) => `.${url.host}`.endsWith(`.${host}`)) ? url : undefined;
  const key = keys[open.key];
  if (!key) return undefined;
  url.searchParams.set(open.parameter, key);
  return url;
}
