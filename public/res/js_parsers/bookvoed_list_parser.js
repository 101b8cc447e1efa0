// Version 1: Bookvoed, a Russian book store.

const SITE = "https://www.bookvoed.ru";

function getApiConfig() {
  return JSON.stringify({ networkTimeoutInSeconds: 5 });
}

function getSearchUrl(query, page) {
  return `${SITE}/search?q=${encodeURIComponent(query)}&page=${page}`;
}

function parseBookList(html) {
  const cards = readBookCards(html, { site: SITE, book: "(?:/product/|/book\\?id=)([\\w-]+)" });
  return JSON.stringify(cards.map(({ html, ...book }) => book));
}
