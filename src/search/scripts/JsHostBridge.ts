import { textContent } from "domutils";
import { logDebug } from "@/platform/log";
import { elementsIn, type HtmlElement, type HtmlPage, innerHtml, outerHtml, parsePage } from "./htmlPage";
import { type CardQuestion, readBookCards } from "./readBookCards";
import { readBookData } from "./readBookData";

interface Question {
  html?: string;
  selector?: string;
  attribute?: string;
}

/** More than any page of a store; a script that makes up larger ones would fill the memory outside of its limits. */
const LONGEST_PAGE = 5_000_000;
const MOST_KEPT = 10_000_000;

/** What a script can ask the app for. Made anew for every call: it keeps the pages that were read during the call. */
export class JsHostBridge {
  private readonly documents = new Map<string, HtmlPage>();
  private size = 0;

  /** Answers a script's message. */
  answer(channel: string, argument: string): string {
    switch (channel) {
      case "querySelectorAll":
        return this.querySelectorAll(argument);
      case "querySelector":
        return this.querySelector(argument);
      case "readBookData":
        return this.attempt(channel, "null", () => JSON.stringify(readBookData(this.read(argument))));
      case "readBookCards":
        return this.attempt(channel, "null", () => {
          const { html = "", ...question }: Question & CardQuestion = JSON.parse(argument);
          return JSON.stringify(readBookCards(this.read(html), question));
        });
      case "hostLog":
        logDebug(`[JS] ${argument}`);
        return "";
      default:
        return "";
    }
  }

  /** The matching elements of a page, as a list of texts in JSON. */
  querySelectorAll(question: string): string {
    return this.attempt("querySelectorAll", "[]", () => {
      const { html = "", selector = "", attribute = "text" }: Question = JSON.parse(question);
      const found = elementsIn(this.read(html), selector);
      return JSON.stringify(found.map((element) => valueIn(element, attribute)));
    });
  }

  /** The first matching element, or nothing. */
  querySelector(question: string): string {
    return this.attempt("querySelector", "", () => {
      const { html = "", selector = "", attribute = "text" }: Question = JSON.parse(question);
      const [found] = elementsIn(this.read(html), selector);
      return found ? valueIn(found, attribute) : "";
    });
  }

  private attempt(name: string, otherwise: string, work: () => string): string {
    try {
      return work();
    } catch (error) {
      logDebug(`[JsHostBridge] ${name} error: ${error}`);
      return otherwise;
    }
  }

  private read(html: string): HtmlPage {
    const known = this.documents.get(html);
    if (known) return known;
    if (html.length > LONGEST_PAGE) throw new Error("The page is too long");
    this.size += html.length;
    if (this.size > MOST_KEPT) {
      this.documents.clear();
      this.size = html.length;
    }
    const document = parsePage(html);
    this.documents.set(html, document);
    return document;
  }
}

function valueIn(element: HtmlElement, attribute: string): string {
  switch (attribute) {
    case "text":
      return textContent(element).trim();
    case "outerHtml":
      return outerHtml(element);
    case "innerHtml":
      return innerHtml(element);
    default:
      return element.attribs[attribute]?.trim() ?? "";
  }
}
