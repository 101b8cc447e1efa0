// Version 1: Place des libraires, book stores in France.

const SITE = "https://www.placedeslibraires.fr";

function getApiConfig() {
  return JSON.stringify({ networkTimeoutInSeconds: 5 });
}

function getSearchUrl(query, page) {
  return `${SITE}/listeliv.php?base=allbooks&mots_recherche=${encodeURIComponent(query)}&p=${page}`;
}

function parseBookList(html) {
  const cards = readBookCards(html, { site: SITE, book: "/livre/(97[89]\\d{10})" });
  return JSON.stringify(cards.map(({ html, ...book }) => book));
}
