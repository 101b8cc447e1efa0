/** A box on the shown picture. */
export interface WordBox {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** Something that was read on a photographed page, in the order of reading. */
export interface OcrWord extends WordBox {
  text: string;
}

/** What recognition tells: first the whole text, then each piece of it that it took for a word. */
export interface OcrAnnotations {
  text: string;
  pieces: readonly OcrWord[];
}

/**
 * Joins the pieces into words as the whole text has them: recognition often takes a syllable or an apostrophe for a word
 * of its own.
 */
export function joinPieces({ text, pieces }: OcrAnnotations): OcrWord[] {
  const words: OcrWord[] = [];
  let next = 0;
  for (const token of text.split(/\s/)) {
    let offset = 0;
    const taken: OcrWord[] = [];
    for (let piece = pieces[next]; piece?.text; piece = pieces[next]) {
      if (!token.startsWith(piece.text, offset)) break;
      taken.push(piece);
      offset += piece.text.length;
      next++;
    }
    if (taken.length > 0) words.push(uniteWords(taken));
  }
  return words.length > 0 ? words : [...pieces];
}

function uniteWords(words: readonly OcrWord[]): OcrWord {
  return {
    text: words.map(({ text }) => text).join(""),
    left: Math.min(...words.map(({ left }) => left)),
    top: Math.min(...words.map(({ top }) => top)),
    right: Math.max(...words.map(({ right }) => right)),
    bottom: Math.max(...words.map(({ bottom }) => bottom)),
  };
}

/** The words between the two that were tapped, whichever came first. */
export function wordsBetween(words: readonly OcrWord[], taps: readonly number[]): readonly OcrWord[] {
  return taps.length === 0 ? [] : words.slice(Math.min(...taps), Math.max(...taps) + 1);
}
