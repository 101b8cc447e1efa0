// Version 1: Thalia, a German book store.

const SITE = "https://www.thalia.de";

function getApiConfig() {
  return JSON.stringify({ networkTimeoutInSeconds: 5 });
}

function getSearchUrl(query, page) {
  return `${SITE}/suche?sq=${encodeURIComponent(query)}&p=${page}`;
}

function parseBookList(html) {
  const cards = readBookCards(html, { site: SITE, book: "/artikeldetails/(\\w+)" });
  return JSON.stringify(cards.map(({ html, ...book }) => book));
}
