// Version 1: Goodreads, for books in many languages.

const SITE = "https://www.goodreads.com";

function getApiConfig() {
  return JSON.stringify({ networkTimeoutInSeconds: 5, removeParenthesesInTitle: false });
}

function getSearchUrl(query, page) {
  return `${SITE}/search?search_type=books&q=${encodeURIComponent(query)}&page=${page}`;
}

function parseBookList(html) {
  const cards = readBookCards(html, { site: SITE, book: "/book/show/(\\d+)", authors: ".authorName" });
  return JSON.stringify(
    cards.map(({ html, ...book }) => ({
      ...book,
      publisher: "",
      publication_date: (/published\s+(\d{4})/.exec(querySelector(html, "tr, body")) || [])[1],
      // The address of a small cover names its size, that of the large one doesn't.
      image: (book.image || "").replace(/\._\w+_(?=\.\w+$)/, ""),
    })),
  );
}
