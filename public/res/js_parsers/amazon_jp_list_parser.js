// Version 1: Amazon in Japan.

const SITE = "https://www.amazon.co.jp";

function getApiConfig() {
  return JSON.stringify({ networkTimeoutInSeconds: 5 });
}

function getSearchUrl(query, page) {
  return `${SITE}/s?i=stripbooks&k=${encodeURIComponent(query)}&page=${page}`;
}

function parseBookList(html) {
  const cards = readBookCards(html, { site: SITE, book: "/dp/(\\w{10})", place: ".s-main-slot" });
  return JSON.stringify(
    cards.map(({ html, id, ...book }) => ({
      ...book,
      // Printed books are numbered by their ISBN.
      isbn: /^\d{9}[\dX]$/.test(id) ? id : "",
      detail_link_list: [`${SITE}/dp/${id}`],
    })),
  );
}
