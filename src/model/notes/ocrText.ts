import type { OcrWord } from "./ocrWords";

/** Whether a language splits words at the end of a line. */
type LineBreakStyle = "hyphenated" | "nonHyphenated";

export interface OcrTextResult {
  lineBreakStyle: LineBreakStyle;
  text: string;
  /** Where a hyphen or a blank stands that only the end of a line has brought in. */
  joints: readonly number[];
}

/** By their letters. Of languages with equally many, the first one holds. */
const LANGUAGES: readonly [language: string, letters: RegExp][] = [
  ["en", /[a-zA-Z]/],
  ["de", /[a-zA-ZäöüßÄÖÜ]/],
  ["es", /[áéíóúñÁÉÍÓÚÑa-zA-Z]/],
  ["fr", /[a-zA-ZàâçéèêëîïôûÀÂÇÉÈÊËÎÏÔÛ]/],
  ["id", /[a-zA-Z]/],
  ["it", /[a-zA-ZàèéìòùÀÈÉÌÒÙ]/],
  ["ja", /[\u3040-\u30FF\uFF66-\uFF9F\u4E00-\u9FA5]/],
  ["ko", /[가-힣]/],
  ["pt", /[a-zA-ZáãâéêíóôúÁÃÂÉÊÍÓÔÚ]/],
  ["ru", /[а-яА-ЯёЁ]/],
  ["tr", /[a-zA-ZğüşıöçĞÜŞİÖÇ]/],
  ["uk", /[а-яА-ЯєїґҐІіЇ]/],
  ["zh", /[\u4E00-\u9FFF]/],
  ["ar", /[\u0600-\u06FF]/],
  ["vi", /[a-zA-Zàáảãạâấầẩẫậëêềếểễệíìĩịóòỏõọôốồổỗộớờởỡợúùủũụýỳỷỹ]/],
  ["mn", /[\u4E00-\u9FFF\u1800-\u18AF]/],
  ["th", /[\u0E00-\u0E7F]/],
];

const WITHOUT_HYPHENS = ["ko", "zh", "ja", "th", "ar", "vi", "mn"];
const SENTENCE_END = /[.,;:!?)\]}"']$/;

/** Empty for a text without letters of any known language. */
export function detectOcrLanguage(text: string): string {
  const counts = new Map<string, number>();
  for (const character of text) {
    for (const [language, letters] of LANGUAGES) {
      if (letters.test(character)) counts.set(language, (counts.get(language) ?? 0) + 1);
    }
  }
  let best = "";
  for (const [language, count] of counts) if (count > (counts.get(best) ?? 0)) best = language;
  return best;
}

const endsWithHyphen = (text: string) => text.length >= 2 && text.endsWith("-");

/** Whether a word begins a new line after the one before it. */
function isOcrLineBreak(word: OcrWord, next: OcrWord): boolean {
  if (next.left > word.left) return false;
  const distance = Math.abs((next.top + next.bottom - word.top - word.bottom) / 2);
  return distance > (word.bottom - word.top + next.bottom - next.top) / 4;
}

/** One text of the words of a page. What a line's end has split is glued together, with its hyphen. */
export function buildOcrText(words: readonly OcrWord[]): OcrTextResult {
  const language = detectOcrLanguage(words.map(({ text }) => text).join(" "));
  const lineBreakStyle = WITHOUT_HYPHENS.includes(language) ? "nonHyphenated" : "hyphenated";
  const joints: number[] = [];
  let text = "";
  words.forEach((word, index) => {
    text += word.text;
    const next = words[index + 1];
    if (!next) return;
    const isSplit = endsWithHyphen(word.text);
    const isJoint = isOcrLineBreak(word, next) && !SENTENCE_END.test(word.text);
    if (isJoint && lineBreakStyle === "hyphenated" && isSplit) joints.push(text.length - 1);
    if (isJoint && lineBreakStyle === "nonHyphenated" && !isSplit) joints.push(text.length);
    if (!isSplit) text += " ";
  });
  return { lineBreakStyle, text, joints };
}

/** Takes out one character that a line's end has brought in. */
export function removeJoint({ text, joints, ...rest }: OcrTextResult, joint: number): OcrTextResult {
  return {
    ...rest,
    text: text.slice(0, joint) + text.slice(joint + 1),
    joints: joints.filter((each) => each !== joint).map((each) => (each > joint ? each - 1 : each)),
  };
}
