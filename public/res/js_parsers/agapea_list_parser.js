// Version 1: Agapea, a Spanish book store.

const SITE = "https://www.agapea.com";

function getApiConfig() {
  return JSON.stringify({ networkTimeoutInSeconds: 5 });
}

function getSearchUrl(query, page) {
  return `${SITE}/buscar/buscador.php?texto=${encodeURIComponent(query)}&pagina=${page}`;
}

function parseBookList(html) {
  const cards = readBookCards(html, { site: SITE, book: "(97[89]\\d{10})-i\\.htm" });
  return JSON.stringify(cards.map(({ html, ...book }) => book));
}
