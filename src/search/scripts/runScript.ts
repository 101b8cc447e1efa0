import { type QuickJSWASMModule, shouldInterruptAfterDeadline } from "quickjs-emscripten-core";
import { JsHostBridge } from "./JsHostBridge";

export type ScriptAnswer = { result: string | null } | { failedAt: "load" | "call"; error: string };

const MOST_MEMORY = 64 << 20;
/** With more, deep nesting breaks the engine itself. */
const MOST_STACK = 64 << 10;
const LONGEST_ANSWER = 4_000_000;

/** What the scripts find in their engine, besides the language. */
const HOST_FUNCTIONS = `
function querySelectorAll(html, selector, attribute) {
  return JSON.parse(sendMessage("querySelectorAll", JSON.stringify({ html, selector, attribute: attribute || "text" })));
}
function querySelector(html, selector, attribute) {
  return sendMessage("querySelector", JSON.stringify({ html, selector, attribute: attribute || "text" }));
}
function readBookData(html, pages) {
  const book = JSON.parse(sendMessage("readBookData", String(html)));
  if (!book || (book.page && book.isbn)) return book;
  const text = querySelector(html, "body");
  const [, page] = (pages && pages.exec(text)) || [];
  const [, isbn] = /ISBN[^0-9]{0,20}(97[89][0-9-]{10,14})/i.exec(text) || [];
  return { page, isbn, ...book };
}
function readBookCards(html, question) {
  const cards = JSON.parse(sendMessage("readBookCards", JSON.stringify({ ...question, html })));
  if (!cards) throw new Error("This is no page of results");
  return cards;
}
function hostLog(message) {
  sendMessage("hostLog", JSON.stringify(String(message)));
}`;

/**
 * Runs a call in a script that comes from elsewhere: in a scope of its own, without network, page or storage, and not
 * longer than the given time. (That is not kept inside the engine's built-in functions: see `JsEngineService`.)
 */
export function runScript(
  engine: QuickJSWASMModule,
  script: string,
  call: string,
  milliseconds: number,
): ScriptAnswer {
  const bridge = new JsHostBridge();
  const runtime = engine.newRuntime();
  runtime.setMemoryLimit(MOST_MEMORY);
  runtime.setMaxStackSize(MOST_STACK);
  runtime.setInterruptHandler(shouldInterruptAfterDeadline(Date.now() + milliseconds));
  const scope = runtime.newContext();
  try {
    scope
      .newFunction("sendMessage", (channel, argument) =>
        scope.newString(bridge.answer(scope.getString(channel), scope.getString(argument))),
      )
      .consume((send) => scope.setProp(scope.global, "sendMessage", send));

    const evaluate = (code: string): { text: string | null } | { error: string } => {
      const outcome = scope.evalCode(code);
      if (outcome.error) return { error: outcome.error.consume((error) => String(scope.getString(error))) };
      return outcome.value.consume((value) => ({
        text: scope.typeof(value) === "undefined" ? null : scope.getString(value).slice(0, LONGEST_ANSWER),
      }));
    };
    const loaded = evaluate(`${HOST_FUNCTIONS}\n${script}`);
    if ("error" in loaded) return { failedAt: "load", error: loaded.error };
    const called = evaluate(call);
    return "error" in called ? { failedAt: "call", error: called.error } : { result: called.text };
  } finally {
    scope.dispose();
    runtime.dispose();
  }
}
