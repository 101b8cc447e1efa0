// Version 1: Kingstone, a book store in Taiwan.

const SITE = "https://www.kingstone.com.tw";

function getApiConfig() {
  return JSON.stringify({ networkTimeoutInSeconds: 5 });
}

function getSearchUrl(query, page) {
  return `${SITE}/search/search?q=${encodeURIComponent(query)}&page=${page}`;
}

function parseBookList(html) {
  const cards = readBookCards(html, { site: SITE, book: "/basic/(\\d+)", authors: ".author a", publisher: ".publish a" });
  return JSON.stringify(cards.map(({ html, ...book }) => book));
}
