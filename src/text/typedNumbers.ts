/** Numbers as readers type them: with a decimal comma or its Arabic form, or with Persian or Arabic-Indic digits. */

function commaToDecimalPoint(text: string): string {
  return text.replaceAll(/[,\u066b]/g, ".");
}

export function normalizeEasternDigits(text: string): string {
  return text.replaceAll(/[\u0660-\u0669\u06f0-\u06f9]/g, (digit) => String(digit.charCodeAt(0) & 15));
}

/** Writes the digits as they are written in Arabic. */
export function toArabicIndicDigits(text: string): string {
  return normalizeEasternDigits(text).replaceAll(/\d/g, (digit) =>
    String.fromCharCode(0x0660 + Number(digit)),
  );
}

export function parseDoubleLenient(text: string | null | undefined): number | null {
  const plain = normalizeEasternDigits(commaToDecimalPoint(text ?? "")).trim();
  if (!/^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i.test(plain)) return null;
  const number = Number(plain);
  return Number.isFinite(number) ? number : null;
}

export function parseIntLenient(text: string | null | undefined): number | null {
  const plain = normalizeEasternDigits(text ?? "").trim();
  return /^[+-]?\d+$/.test(plain) ? Number(plain) : null;
}

/** The typed number without its decimals; 0 when there is none. */
export function parseWholePart(text: string): number {
  return Math.trunc(parseDoubleLenient(text) ?? 0);
}
