// Version 1: Goodreads, for books in many languages.

function parseBookDetail(html) {
  const book = readBookData(html, /(\d+) pages/);
  if (!book) return "null";
  const [, publisher] = /"publisher":"((?:[^"\\]|\\.)*)"/.exec(html) || [];
  return JSON.stringify({
    ...book,
    publisher: publisher && JSON.parse(`"${publisher}"`),
    description: querySelector(html, '[data-testid="description"]') || book.description,
    categories: querySelectorAll(html, '[data-testid="genresList"] a').slice(0, 5),
  });
}
