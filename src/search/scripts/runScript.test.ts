import variant from "@jitl/quickjs-wasmfile-release-sync";
import { newQuickJSWASMModuleFromVariant, type QuickJSWASMModule } from "quickjs-emscripten-core";
import { beforeAll, expect, test } from "vitest";
import { escapeJsString } from "./escapeJsString";
import { runScript } from "./runScript";

let engine: QuickJSWASMModule;
beforeAll(async () => {
  engine = await newQuickJSWASMModuleFromVariant(variant);
});

const run = (script: string, call: string, milliseconds = 5000) =>
  runScript(engine, script, call, milliseconds);
const ask = (call: string, html: string) =>
  run(`const html = "${escapeJsString(html)}"`, `JSON.stringify(${call})`);

test("a text reaches a script as it is", () => {
  const text = 'a "quoted" \\ one\r\n\ttab \u2028 é 😀 `y` </script>';
  expect(run("const same = (text) => text", `same("${escapeJsString(text)}")`)).toEqual({ result: text });
});

test("a script can read pages", () => {
  const page = `<table><tr><td class="t"> One </td><td class="t" id=" x "><b>Two</b></td></tr></table>`;
  const cases: [call: string, result: unknown][] = [
    [`querySelectorAll(html, ".t")`, ["One", "Two"]],
    [`querySelectorAll(html, "tbody .t", "")`, ["One", "Two"]],
    [`querySelectorAll(html, ".t", "id")`, ["", "x"]],
    [`querySelectorAll(html, "p")`, []],
    [`querySelectorAll(html, "p[[")`, []],
    [`querySelector(html, ".t", "title")`, ""],
    [`querySelector(html, "#none")`, ""],
    [`querySelector(html, "td + td", "innerHtml")`, "<b>Two</b>"],
    [`querySelector(html, "b", "outerHtml")`, "<b>Two</b>"],
  ];
  for (const [call, result] of cases) {
    expect(ask(call, page), call).toEqual({ result: JSON.stringify(result) });
  }
});

test("each call has a scope of its own, without a way out of it", () => {
  expect(run("const getApiConfig = () => 1; globalThis.left = 2", "getApiConfig()")).toEqual({ result: "1" });
  expect(run("const other = 1", "typeof getApiConfig + typeof left")).toEqual({
    result: "undefinedundefined",
  });
  const outside = [
    "fetch",
    "XMLHttpRequest",
    "WebSocket",
    "self",
    "document",
    "indexedDB",
    "postMessage",
    "require",
  ];
  expect(run("", `[${outside.map((name) => `typeof ${name}`)}].join()`)).toEqual({
    result: outside.map(() => "undefined").join(),
  });
  expect(run("", "sendMessage('unknown', 'x')")).toEqual({ result: "" });
});

test.each([
  ["a mistake in the script", "function (", "1", "load"],
  ["a mistake in the call", "", "missing()", "call"],
  ["a loop without end", "", "while (true) {}", "call"],
  ["a loop that catches everything", "", "while (true) { try { while (true) {} } catch {} }", "call"],
  ["all of the memory", "", "const all = []; while (true) all.push({ all })", "call"],
  ["deep nesting", "", "(function deeper() { deeper() })()", "call"],
])("%s ends the call, and the next one works", (_, script, call, failedAt) => {
  expect(run(script, call, 200)).toMatchObject({ failedAt });
  expect(run("", "1 + 1")).toEqual({ result: "2" });
});

test("a page's data for search engines become a book, in whichever form a shop writes them", () => {
  const book = (data: string, more = "") =>
    JSON.parse(
      (
        ask("readBookData(html)", `<script type="application/ld+json">${data}</script>${more}`) as {
          result: string;
        }
      ).result,
    );
  const full = {
    "@type": ["Product", "Book"],
    name: "Tide &amp; Time",
    author: [{ "@type": "Person", name: "Mara Lindqvist" }, "Jo Park"],
    publisher: { name: "Harbour Press" },
    isbn: "978-0-14-143958-7",
    numberOfPages: "312",
    datePublished: "2009-03-01T00:00:00Z",
    description: "<p>By the <b>sea</b></p>",
    image: [{ url: "https://shop.example/1.jpg" }],
  };
  const expected = {
    title: "Tide & Time",
    authors: ["Mara Lindqvist", "Jo Park"],
    publisher: "Harbour Press",
    isbn: "9780141439587",
    page: 312,
    publication_date: "2009/03/01",
    description: "By the sea",
    detail_image: "https://shop.example/1.jpg",
  };
  expect(book(JSON.stringify({ "@graph": [{ "@type": "BreadcrumbList" }, full] }))).toEqual(expected);
  expect(book(JSON.stringify([full]).replace("By the", "By\n\tthe"))).toMatchObject({ title: "Tide & Time" });
  expect(
    book(JSON.stringify({ "@type": "Product", name: "Emma", gtin13: "9780141439587", author: "J. A." })),
  ).toEqual({ title: "Emma", authors: ["J. A."], isbn: "9780141439587" });
  const meta = (type: string) =>
    `<meta property="og:type" content="${type}"><meta property="og:title" content="Emma"><meta property="og:image" content="https://shop.example/2.jpg">`;
  expect(book("{ broken", meta("books.book"))).toEqual({
    title: "Emma",
    detail_image: "https://shop.example/2.jpg",
  });
  expect(book("{}", meta("website"))).toBeNull();
});
