import { isJsonMap, type JsonMap } from "../JsonMap";

/**
 * A note's document is the JSON text of a list of insert operations. Older versions named the attributes
 * differently; a note keeps that form beside the current one.
 */

type Attribute = [name: string, value: unknown];

const CURRENT_NAMES = new Map([
  ["heading", "header"],
  ["a", "link"],
  ["b", "bold"],
  ["i", "italic"],
  ["u", "underline"],
  ["s", "strike"],
  ["underline", "highlight"],
]);
const LEGACY_NAMES = new Map([...CURRENT_NAMES].map(([legacy, current]) => [current, legacy]));

function currentAttribute(name: string, value: unknown): Attribute | null {
  if (name !== "block") return [CURRENT_NAMES.get(name) ?? name, value];
  if (value === "ol") return ["list", "ordered"];
  if (value === "ul") return ["list", "bullet"];
  if (value === "code") return ["code-block", true];
  if (value === "quote") return ["blockquote", true];
  return null;
}

function legacyAttribute(name: string, value: unknown): Attribute | null {
  if (name === "code-block") return ["block", "code"];
  if (name === "blockquote") return ["block", "quote"];
  if (name !== "list") return [LEGACY_NAMES.get(name) ?? name, value];
  if (value === "ordered") return ["block", "ol"];
  if (value === "bullet") return ["block", "ul"];
  return null;
}

type AttributeRule = typeof currentAttribute;

/** An attribute that has its name already wins over one that is renamed to it, and the first of those over the next. */
function renameAttributes(attributes: JsonMap, rule: AttributeRule): JsonMap {
  const kept: Attribute[] = [];
  const renamed: Attribute[] = [];
  for (const [name, value] of Object.entries(attributes)) {
    const attribute = rule(name, value);
    if (attribute) (attribute[0] === name ? kept : renamed).push(attribute);
  }
  return Object.fromEntries([...renamed.reverse(), ...kept]);
}

function renameInOperation(operation: JsonMap, rule: AttributeRule): JsonMap {
  if (!isJsonMap(operation.attributes)) return operation;
  return { ...operation, attributes: renameAttributes(operation.attributes, rule) };
}

/** The operations of a document; nothing for a text that is not one. */
export function parseOperations(content: string): JsonMap[] | null {
  try {
    const value: unknown = JSON.parse(content);
    const isDocument = Array.isArray(value) && value.every((one) => isJsonMap(one) && "insert" in one);
    return isDocument ? value : null;
  } catch {
    return null;
  }
}

/** The document of a plain text. */
export function plainTextContent(text: string): string {
  return JSON.stringify([{ insert: text.endsWith("\n") ? text : `${text}\n` }]);
}

/** The current document of a note that only has the older form, or only plain text. */
export function contentFromLegacy(legacyContent: string): string {
  if (legacyContent === "") return "";
  const operations = parseOperations(legacyContent);
  if (!operations) return plainTextContent(legacyContent);
  const isLegacyEmbed = ({ insert }: JsonMap) => isJsonMap(insert) && "_type" in insert;
  return JSON.stringify(
    operations
      .filter((operation) => !isLegacyEmbed(operation))
      .map((operation) => renameInOperation(operation, currentAttribute)),
  );
}

/** The words of a document that breaks off, or is spoilt somewhere. */
function wordsOfDamaged(content: string): string {
  const inserts = content.matchAll(/"insert":\s*"((?:[^"\\\p{Cc}]|\\(?:["\\/bfnrt]|u[\da-f]{4}))*)/giu);
  return Array.from(inserts, ([, text]) => JSON.parse(`"${text}"`)).join("");
}

/** A note's document, from its older form or from what is left of it where it is missing or damaged. */
export function readableContent(content: string, legacyContent: string): string {
  if (parseOperations(content)) return content;
  if (parseOperations(legacyContent)) return contentFromLegacy(legacyContent);
  const words = wordsOfDamaged(content);
  return words ? plainTextContent(words) : contentFromLegacy(legacyContent) || content;
}

/** The older form of a note's document. */
export function legacyNoteContent(content: string): string {
  const operations = parseOperations(content);
  if (!operations) return content;
  return JSON.stringify(operations.map((operation) => renameInOperation(operation, legacyAttribute)));
}

/** The words of a note's document, without formats and embedded objects. */
export function notePlainText(contentQuill: string): string {
  const operations = parseOperations(contentQuill);
  if (!operations) return contentQuill;
  return operations.map(({ insert }) => (typeof insert === "string" ? insert : "")).join("");
}
