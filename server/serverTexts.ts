import { existsSync, readdirSync, readFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import type { TextKey } from "../src/text/textKeys.ts";

type Table = Partial<Record<string, string>>;

const folder = fileURLToPath(new URL("../public/res/langs/", import.meta.url));
const tables = new Map<string, Table>();

function readTable(language: string): Table {
  const known = tables.get(language);
  if (known) return known;
  const path = `${folder}${language}.json`;
  const table: Table = existsSync(path) ? JSON.parse(readFileSync(path, "utf8")) : {};
  tables.set(language, table);
  return table;
}

export type Translate = (key: TextKey, args?: Record<string, string>) => string;

/** The first language of an "Accept-Language" header that the app has texts in. */
export function chooseLanguage(accepted: string | null | undefined): string {
  const languages = readdirSync(folder).map((name) => name.replace(".json", ""));
  const wanted = (accepted ?? "").split(",").map((part) => part.trim().slice(0, 2).toLowerCase());
  return wanted.find((language) => languages.includes(language)) ?? "en";
}

/** The app's own texts, for mails and for the pages that they lead to. */
export function textsIn(language: string): Translate {
  return (key, args = {}) => {
    const text = readTable(language)[key] ?? readTable("en")[key] ?? key;
    return text.replaceAll(/\{(\w+)\}/g, (place, name) => args[name] ?? place);
  };
}
