// Version 1: Libraccio, an Italian book store.

const SITE = "https://www.libraccio.it";

function getApiConfig() {
  return JSON.stringify({ networkTimeoutInSeconds: 5 });
}

function getSearchUrl(query, page) {
  return `${SITE}/src/?FT=${encodeURIComponent(query)}&page=${page}`;
}

function parseBookList(html) {
  const cards = readBookCards(html, { site: SITE, book: "/libro/(97[89]\\d{10})" });
  return JSON.stringify(cards.map(({ html, ...book }) => book));
}
