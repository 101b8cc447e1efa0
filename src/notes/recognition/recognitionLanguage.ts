import type { BookModel } from "@/model/books/BookModel";
import { detectOcrLanguage } from "@/model/notes/ocrText";
import { nativeLanguageName, supportedAppLanguages } from "@/text/languages";

/** What the engine calls the languages that it has learnt. */
const ENGINE_NAMES: Record<string, string> = {
  en: "eng",
  ko: "kor",
  es: "spa",
  fr: "fra",
  ja: "jpn",
  zh: "chi_sim",
  ru: "rus",
  uk: "ukr",
  ar: "ara",
  de: "deu",
  it: "ita",
  pt: "por",
  tr: "tur",
  id: "ind",
  pl: "pol",
};

function namesOf(code: string): string[] {
  const english = new Intl.DisplayNames(["en"], { type: "language" }).of(code);
  return [code, nativeLanguageName(code), english ?? ""].map((name) => name.toLowerCase());
}

/** Told by the letters of a title. Others share theirs with many languages. */
const OWN_LETTERS = ["ja", "ko", "ru", "uk", "ar"];

/** The language of a book as a reader or a book store has written it, or as its title shows; else the app's. */
export function recognitionLanguage(
  { language, title }: Pick<BookModel, "language" | "title">,
  appLanguage: string,
): string {
  const written = language.trim().toLowerCase();
  const known = supportedAppLanguages.find((code) => namesOf(code).includes(written));
  if (known) return ENGINE_NAMES[known]!;
  const ofTitle = detectOcrLanguage(title);
  // Chinese titles look Japanese.
  const isTold = OWN_LETTERS.includes(ofTitle) && !(ofTitle === "ja" && appLanguage === "zh");
  return ENGINE_NAMES[isTold ? ofTitle : appLanguage] ?? "eng";
}
