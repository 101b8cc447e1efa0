import { selectAll } from "css-select";
import { parse, parseFragment, serialize, serializeOuter } from "parse5";
import { type Htmlparser2TreeAdapterMap, adapter as treeAdapter } from "parse5-htmlparser2-tree-adapter";

// Workers have no parser of their own; this one builds the same tree as a browser.

type Node = Htmlparser2TreeAdapterMap["node"];
export type HtmlPage = Htmlparser2TreeAdapterMap["document"];
export type HtmlElement = Htmlparser2TreeAdapterMap["element"];

export const parsePage = (html: string): HtmlPage => parse(html, { treeAdapter });

export const parsePiece = (html: string) => parseFragment(html, { treeAdapter });

/** The elements that match a CSS selector, in the order of the page. */
export const elementsIn = (page: HtmlPage | HtmlElement, selector: string) =>
  selectAll<Node, HtmlElement>(selector, page);

export const outerHtml = (element: HtmlElement) => serializeOuter(element, { treeAdapter });

export const innerHtml = (element: HtmlElement) => serialize(element, { treeAdapter });
