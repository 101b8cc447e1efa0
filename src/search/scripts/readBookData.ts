import { textContent } from "domutils";
import type { JsonMap } from "@/model/JsonMap";
import { elementsIn, type HtmlPage, parsePiece } from "./htmlPage";

/**
 * What a page tells search engines about its book (schema.org, and the notes for social media), in the form in which
 * scripts answer a book. Null when it tells of none. Most shops have it, and it outlives their changes of look.
 */
export function readBookData(page: HtmlPage): JsonMap | null {
  const [item] = describedBooks(page);
  const meta = readMeta(page);
  // Every page has a title; a page of results is no book.
  if (!item && !tellsOfBook(meta.type)) return null;
  const { type, ...book } = { ...withoutEmpty(meta), ...withoutEmpty(item ? readItem(item) : {}) };
  return book.title ? book : null;
}

/** Whether it is about one book alone: a search for an ISBN may lead straight there. */
export function isPageOfOneBook(page: HtmlPage): boolean {
  return describedBooks(page).length === 1 || tellsOfBook(readMeta(page).type);
}

const tellsOfBook = (type = "") => /book|product/.test(type);

/** Books come before what is only called a product. */
function describedBooks(page: HtmlPage): JsonMap[] {
  const items = elementsIn(page, 'script[type="application/ld+json"]')
    .map((script) => parseLoosely(textContent(script)))
    .flatMap(itemsIn);
  const books = items.filter((each) => hasType(each, /book/i));
  return books.length > 0 ? books : items.filter((each) => hasType(each, /product/i));
}

function readItem(item: JsonMap): JsonMap {
  const edition = { ...listOf(item.workExample)[0], ...item };
  const { isbn, gtin13, gtin, sku, productID } = edition;
  return {
    title: textOf(edition.name),
    authors: namesIn(edition.author),
    translators: namesIn(edition.translator),
    illustrators: namesIn(edition.illustrator),
    narrators: namesIn(edition.readBy),
    publisher: namesIn(edition.publisher ?? edition.brand)[0],
    isbn: [isbn, gtin13, gtin, sku, productID].map(isbnIn).find((each) => each !== ""),
    description: textOf(edition.description),
    page: Number.parseInt(textOf(edition.numberOfPages), 10) || 0,
    publication_date: dateIn(edition.datePublished ?? edition.releaseDate),
    language: textOf(edition.inLanguage),
    categories: listOf(edition.genre).map(textOf).filter(Boolean),
    detail_image: imagesIn(edition.image)[0],
  };
}

function readMeta(page: HtmlPage): JsonMap {
  const tags = elementsIn(page, "meta[property], meta[name]");
  const all = (name: string) =>
    tags
      .filter(({ attribs }) => (attribs.property ?? attribs.name) === name)
      .map(({ attribs }) => attribs.content?.trim() ?? "");
  const one = (...names: string[]) => names.flatMap(all).find((text) => text !== "");
  return {
    type: one("og:type"),
    title: one("og:title"),
    authors: [...all("book:author"), ...all("books:author")].filter((name) => !name.startsWith("http")),
    isbn: isbnIn(one("book:isbn", "books:isbn")),
    publication_date: dateIn(one("book:release_date")),
    description: one("og:description", "description"),
    detail_image: one("og:image"),
  };
}

/** Shops write line breaks and tabs into their texts as they are, which JSON forbids. */
function parseLoosely(text: string): unknown {
  const json = text.trim().replace(/^<!--|-->$|^\/\*.*?\*\/|;$/g, "");
  for (const form of [json, json.replace(/\p{Cc}/gu, " ")]) {
    try {
      return JSON.parse(form);
    } catch {
      // The next form may do.
    }
  }
  return null;
}

/** Everything that is described, however deep it lies in lists. */
function itemsIn(data: unknown): JsonMap[] {
  if (Array.isArray(data)) return data.flatMap(itemsIn);
  if (typeof data !== "object" || data === null) return [];
  const item = data as JsonMap;
  return [item, ...itemsIn(item["@graph"]), ...itemsIn(item.mainEntity)];
}

function hasType(item: JsonMap, type: RegExp): boolean {
  return listOf(item["@type"]).some((each) => type.test(String(each)));
}

function listOf(value: unknown): JsonMap[] {
  if (value === undefined || value === null) return [];
  return Array.isArray(value) ? value : [value];
}

function textOf(value: unknown): string {
  if (typeof value === "number") return String(value);
  if (Array.isArray(value)) return textOf(value[0]);
  if (typeof value === "object" && value !== null) return textOf((value as JsonMap).name);
  if (typeof value !== "string") return "";
  // Many write markup and character references into it.
  return /[<&]/.test(value) ? textContent(parsePiece(value)).trim() : value.trim();
}

function namesIn(value: unknown): string[] {
  return listOf(value)
    .map(textOf)
    .filter((name) => name !== "" && !/^https?:/.test(name));
}

function imagesIn(value: unknown): string[] {
  return listOf(value)
    .map((image) => (typeof image === "object" ? textOf(image.url ?? image.contentUrl) : textOf(image)))
    .filter((link) => link !== "");
}

function isbnIn(value: unknown): string {
  const digits = textOf(value).replace(/[\s-]/g, "");
  return /^(97[89]\d{10}|\d{9}[\dXx])$/.test(digits) ? digits : "";
}

/** "2018-06-08T…", "2018-06" or "2018". */
function dateIn(value: unknown): string {
  const [, ...parts] = /^(\d{4})(?:-(\d{1,2}))?(?:-(\d{1,2}))?/.exec(textOf(value)) ?? [];
  return parts.filter(Boolean).join("/");
}

function withoutEmpty(map: JsonMap): JsonMap {
  return Object.fromEntries(
    Object.entries(map).filter(([, value]) => value && (!Array.isArray(value) || value.length > 0)),
  );
}
