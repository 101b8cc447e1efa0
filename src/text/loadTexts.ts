import { engineOfTexts } from "./texts";

type Table = Record<string, string>;

async function fetchTable(folder: "langs" | "lib_langs", language: string): Promise<Table> {
  const answer = await fetch(`/res/${folder}/${language}.json`);
  if (!answer.ok) return {};
  return (await answer.json()) as Table;
}

/** Loads both text tables of a language and makes it the present one; English stands in for what is missing. */
export async function loadTexts(language: string): Promise<void> {
  const languages = [...new Set(["en", language])].filter(
    (each) => !engineOfTexts.hasResourceBundle(each, "app"),
  );
  await Promise.all(
    languages.map(async (each) => {
      const [app, short] = await Promise.all([fetchTable("langs", each), fetchTable("lib_langs", each)]);
      engineOfTexts.addResourceBundle(each, "app", app);
      engineOfTexts.addResourceBundle(each, "short", short);
    }),
  );
  await engineOfTexts.changeLanguage(language);
}
