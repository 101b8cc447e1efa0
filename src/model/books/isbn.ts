/** An ISBN in the form of its barcode, 13 digits, however it was written. Another text is answered without blanks. */
export function barcodeOfIsbn(text: string): string {
  const isbn = text.replace(/[\s\u2010-\u2015-]/g, "").toUpperCase();
  if (!/^\d{9}[\dX]$/.test(isbn)) return isbn;
  const digits = `978${isbn.slice(0, 9)}`;
  const sum = [...digits].reduce(
    (total, digit, index) => total + Number(digit) * (index % 2 === 0 ? 1 : 3),
    0,
  );
  return digits + ((10 - (sum % 10)) % 10);
}

/** Whether a barcode is an ISBN. On a book's back, there may be others: price tags, those of a library. */
export const isBarcodeOfBook = (code: string): boolean => /^97[89]\d{10}$/.test(code);
