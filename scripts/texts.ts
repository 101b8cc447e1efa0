import { existsSync, readFileSync, writeFileSync } from "node:fs";
import { supportedAppLanguages } from "../src/text/languages.ts";

/**
 * Holds the texts of every language against the English ones. `npm run texts -- ko` prints what waits for a translation
 * into Korean; `npm run texts -- done` remembers the present English texts as translated.
 */

type Table = Record<string, string>;

const FOLDERS = ["langs", "lib_langs"] as const;
const PLURAL = /_(one|other)$/;
const [task] = process.argv.slice(2);

function readTable(path: string): Table {
  return existsSync(path) ? JSON.parse(readFileSync(path, "utf8")) : {};
}

/** The key that a text has in a language, or the keys: languages differ in their plural forms. */
function keysIn(language: string, key: string): string[] {
  if (!PLURAL.test(key)) return [key];
  const forms = new Intl.PluralRules(language).resolvedOptions().pluralCategories;
  return forms.map((form) => key.replace(PLURAL, `_${form}`));
}

const argumentsOf = (text: string) => [...new Set(text.match(/\{\w+\}/g))].sort().join(" ");

/** Forms for a single number can say it in words. */
function hasSameArguments(key: string, text: string, english: string): boolean {
  const [own, others] = [argumentsOf(text), argumentsOf(english)];
  return own === others || (/_(zero|one|two)$/.test(key) && own === others.replace(/\{count\} ?/, "").trim());
}

let faults = 0;
for (const folder of FOLDERS) {
  const english = readTable(`public/res/${folder}/en.json`);
  const copyPath = `scripts/translated/${folder}.json`;
  if (task === "done") {
    writeFileSync(copyPath, `${JSON.stringify(english, null, 2)}\n`);
    continue;
  }
  const translated = readTable(copyPath);
  const isStale = (key: string) => key in translated && translated[key] !== english[key];
  for (const language of supportedAppLanguages.filter((each) => each !== "en")) {
    const own = readTable(`public/res/${folder}/${language}.json`);
    const wanted = new Map(
      Object.keys(english).flatMap((key) => keysIn(language, key).map((each) => [each, key] as const)),
    );
    const open = [...wanted].filter(([key, source]) => !own[key] || isStale(source));
    if (task) {
      if (task === language)
        console.log(
          JSON.stringify(Object.fromEntries(open.map(([key, source]) => [key, english[source]])), null, 2),
        );
      continue;
    }
    const tell = (fault: string, keys: string[]) => {
      if (keys.length > 0) console.error(`${folder}/${language}.json: ${fault}: ${keys.join(", ")}`);
      faults += keys.length;
    };
    tell(
      "missing or stale",
      open.map(([key]) => key),
    );
    tell(
      "needless",
      Object.keys(own).filter((key) => !wanted.has(key)),
    );
    tell(
      "other arguments than in English",
      Object.keys(own).filter(
        (key) => wanted.has(key) && !hasSameArguments(key, own[key]!, english[wanted.get(key)!]!),
      ),
    );
  }
}
if (faults > 0) process.exit(1);
