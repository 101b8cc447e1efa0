import { textContent } from "domutils";
import type { JsonMap } from "@/model/JsonMap";
import { cleanSpaces } from "@/model/words";
import { readUrl } from "@/text/links";
import { elementsIn, type HtmlElement, type HtmlPage, outerHtml } from "./htmlPage";
import { isPageOfOneBook } from "./readBookData";

export interface CardQuestion {
  /** The store's address, for links that leave it out. */
  site: string;
  /** A pattern for the addresses of books, with a group for what tells one book from another. */
  book: string;
  /** Selectors, where the usual ones don't do: for the part of the page that has the results, and within a card. */
  place?: string;
  authors?: string;
  publisher?: string;
}

const AUTHORS = '[itemprop="author"], a[href*="author" i], [class*="author" i]:not(:has(a))';
const PUBLISHER = '[itemprop="publisher"], a[href*="publisher" i], [class*="publisher" i]:not(:has(a))';
/** More words than a store has to say about a book in a list. */
const LONGEST_CARD = 1500;
const REFUSALS = /captcha|robot check|unusual traffic|access denied|verify you are human/i;
/** How pages begin that want a consent first. (One with results may well ask beside them.) */
const CONSENT =
  /before you continue|bevor (sie|du) fort|avant de continuer|antes de continuar|prima di continuare|cookie|consent|consenso|einwillig|zustimm|соглас|同意|동의/i;
const NO_COVERS = /^data:|blank|spacer|loading|placeholder|no_?image|\.svg/i;

/**
 * The books in a page of results. They are found by their addresses, which stores change far less often than the looks of
 * their pages: what lies around the links to one book, and holds none to another, is its card.
 */
export function readBookCards(page: HtmlPage, question: CardQuestion): JsonMap[] {
  // What else is on it are other books that the store would like to sell.
  if (isPageOfOneBook(page)) return [];
  const { site, book, place, authors = AUTHORS, publisher = PUBLISHER } = question;
  const pattern = new RegExp(book, "i");
  const idOf = (link: HtmlElement) => pattern.exec(link.attribs.href ?? "")?.[1] ?? "";
  const region = (place && elementsIn(page, place)[0]) || page;
  const links = new Map<string, HtmlElement[]>();
  for (const link of elementsIn(region, "a[href]")) {
    const id = idOf(link);
    if (id) links.set(id, [...(links.get(id) ?? []), link]);
  }
  if (links.size === 0) refuseOtherPages(page);

  return [...links].map(([id, own]) => {
    const card = cardAround(own[0]!, idOf);
    const address = (link = "") => (link && readUrl(link, site)?.href) || "";
    const link = address(own[0]!.attribs.href);
    const texts = (selector: string) => [...new Set(elementsIn(card, selector).map(textOf).filter(Boolean))];
    return {
      id,
      title: titleIn(own, card),
      authors: texts(authors),
      publisher: texts(publisher)[0],
      isbn: /97[89]\d{10}/.exec(link)?.[0],
      image: address(elementsIn(card, "img").map(coverIn).find(Boolean)),
      detail_link_list: [link],
      html: outerHtml(card),
    };
  });
}

function cardAround(link: HtmlElement, idOf: (link: HtmlElement) => string): HtmlElement {
  const id = idOf(link);
  let card = link;
  for (;;) {
    const around = card.parent as HtmlElement | null;
    if (!around || around.name === "body" || around.name === "main") return card;
    const hasOthers = elementsIn(around, "a[href]").some((other) => ![id, ""].includes(idOf(other)));
    if (hasOthers || textContent(around).length > LONGEST_CARD) return card;
    card = around;
  }
}

function titleIn(links: HtmlElement[], card: HtmlElement): string {
  const headings = elementsIn(card, "h2, h3, h4").filter((heading) =>
    links.some((link) => isIn(link, heading) || isIn(heading, link)),
  );
  const names = links.flatMap((link) => [textOf(link), cleanSpaces(link.attribs.title ?? "")]);
  const alt = elementsIn(card, "img").map(({ attribs }) => cleanSpaces(attribs.alt ?? ""));
  return [...headings.map(textOf), ...names, ...alt].find(Boolean) ?? "";
}

function isIn(element: HtmlElement, other: HtmlElement): boolean {
  return element.parent !== null && (element.parent === other || isIn(element.parent as HtmlElement, other));
}

/** Many pages load their pictures later, and keep the address elsewhere until then. */
function coverIn({ attribs }: HtmlElement): string | undefined {
  const links = [attribs["data-original"], attribs["data-src"], attribs["data-lazy"], attribs.src];
  return links.find((link) => link && !NO_COVERS.test(link));
}

/** A page without a search field is no page of results: nothing can be said about what the store has. */
function refuseOtherPages(page: HtmlPage): void {
  const [body] = elementsIn(page, "body");
  const has = (selector: string) => elementsIn(body!, selector).length > 0;
  const fields = elementsIn(body!, 'input:not([type]), input[type="text"], input[type="search"]');
  // The page repeats what was searched for, which may be "Cookies and Milk".
  const asked = fields
    .map(({ attribs }) => cleanSpaces(attribs.value ?? "").toLowerCase())
    .filter((words) => CONSENT.test(words) || REFUSALS.test(words));
  const ownWords = (text: string) =>
    asked.reduce((rest, words) => rest.replaceAll(words, ""), text.toLowerCase());
  const wantsConsent =
    has('form[action*="consent" i]') ||
    elementsIn(page, "title, h1").some((each) => CONSENT.test(ownWords(textOf(each))));
  if (fields.length === 0 || wantsConsent || REFUSALS.test(ownWords(outerHtml(body!))))
    throw new Error("This is no page of results");
}

const textOf = (element: HtmlElement) => cleanSpaces(textContent(element));
