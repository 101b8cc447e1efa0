// Version 1: Yes24, a Korean book store.

const SITE = "https://www.yes24.com";

function getApiConfig() {
  return JSON.stringify({ networkTimeoutInSeconds: 5, supportsAdultFilter: true });
}

function getSearchUrl(query, page) {
  return `${SITE}/Product/Search?domain=BOOK&query=${encodeURIComponent(query)}&page=${page}`;
}

function parseBookList(html, hidesAdultBooks) {
  const cards = readBookCards(html, {
    site: SITE,
    book: "/product/goods/(\\d+)",
    place: "#yesSchList",
    authors: ".info_auth a",
    publisher: ".info_pub a",
  });
  return JSON.stringify(
    cards.map(({ html, id, ...book }) => ({
      ...book,
      image: hidesAdultBooks && /19세|19금/.test(html) ? "" : `https://image.yes24.com/goods/${id}/L`,
      publication_date: (querySelector(html, ".info_date").match(/\d+/g) || []).join("/"),
    })),
  );
}
