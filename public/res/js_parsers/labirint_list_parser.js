// Version 1: Labirint, a Russian book store.

const SITE = "https://www.labirint.ru";

function getApiConfig() {
  return JSON.stringify({ networkTimeoutInSeconds: 5 });
}

function getSearchUrl(query, page) {
  return `${SITE}/search/${encodeURIComponent(query)}/?stype=0&page=${page}`;
}

function parseBookList(html) {
  const cards = readBookCards(html, { site: SITE, book: "/books/(\\d+)/", publisher: 'a[href*="/pubhouse/"]' });
  return JSON.stringify(cards.map(({ html, ...book }) => book));
}
