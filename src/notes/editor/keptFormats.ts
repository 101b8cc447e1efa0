import type { Op } from "quill/core";
import { isJsonMap, type JsonMap } from "@/model/JsonMap";

/**
 * Notes of older versions have formats and objects that the editor doesn't offer, such as colours and pictures among the
 * words. It would drop them, so they are handed to it as JSON texts that it carries along, and unpacked when the document
 * is stored.
 */

type Rules = Record<string, (value: unknown) => boolean>;

const isOn = (value: unknown) => value === true;

const TEXT_FORMATS: Rules = {
  bold: isOn,
  italic: isOn,
  underline: isOn,
  strike: isOn,
  highlight: (value) => typeof value === "number",
  link: (value) => typeof value === "string" && /^(https?|mailto):/i.test(value),
};

const LINE_FORMATS: Rules = {
  header: (value) => value === 1 || value === 2 || value === 3,
  list: (value) => typeof value === "string",
  "code-block": isOn,
  blockquote: isOn,
  direction: (value) => value === "rtl",
};

export function foldKept(operations: readonly Op[]): Op[] {
  return operations.flatMap(({ insert, attributes = {} }): Op[] => {
    if (typeof insert !== "string") {
      const object = { "kept-object": JSON.stringify(insert) };
      return [{ insert: object, ...foldFormats(attributes, TEXT_FORMATS, "kept") }];
    }
    // What is set for a line stands with its end, what is set for words with the words.
    return insert
      .split(/(\n+)/)
      .filter(Boolean)
      .map((text) =>
        text.startsWith("\n")
          ? { insert: text, ...foldFormats(withoutTextFormats(attributes), LINE_FORMATS, "kept-line") }
          : { insert: text, ...foldFormats(attributes, TEXT_FORMATS, "kept") },
      );
  });
}

function withoutTextFormats(attributes: JsonMap): JsonMap {
  return Object.fromEntries(Object.entries(attributes).filter(([name]) => !(name in TEXT_FORMATS)));
}

function foldFormats(attributes: JsonMap, offered: Rules, keptAs: string): { attributes?: JsonMap } {
  const known: JsonMap = {};
  const others: JsonMap = {};
  for (const [name, value] of Object.entries(attributes))
    (offered[name]?.(value) ? known : others)[name] = value;
  if (Object.keys(others).length > 0) known[keptAs] = JSON.stringify(others);
  return Object.keys(known).length > 0 ? { attributes: known } : {};
}

export function unfoldKept(operations: readonly Op[]): Op[] {
  return operations.map(({ insert, attributes }) => {
    const { kept, "kept-line": keptLine, ...known } = attributes ?? {};
    const formats = { ...known, ...unpack(kept), ...unpack(keptLine) };
    return {
      insert: isJsonMap(insert) ? (unpack(insert["kept-object"]) ?? "") : insert,
      ...(Object.keys(formats).length > 0 ? { attributes: formats } : {}),
    };
  });
}

/** What was pasted may only look like one of ours. */
function unpack(kept: unknown): JsonMap | undefined {
  if (typeof kept !== "string") return undefined;
  try {
    const value: unknown = JSON.parse(kept);
    return isJsonMap(value) ? value : undefined;
  } catch {
    return undefined;
  }
}
