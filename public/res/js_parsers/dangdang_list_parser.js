// Version 1: Dangdang, a Chinese book store.

const SITE = "https://search.dangdang.com";

function getApiConfig() {
  return JSON.stringify({ networkTimeoutInSeconds: 5 });
}

function getSearchUrl(query, page) {
  return `${SITE}/?act=input&key=${encodeURIComponent(query)}&page_index=${page}`;
}

function parseBookList(html) {
  const cards = readBookCards(html, {
    site: SITE,
    book: "product\\.dangdang\\.com/(\\d+)\\.html",
    authors: 'a[name="itemlist-author"]',
    publisher: 'a[name="P_cbs"]',
  });
  return JSON.stringify(
    cards.map(({ html, ...book }) => ({
      ...book,
      title: querySelector(html, 'a[name="itemlist-title"]', "title") || book.title,
    })),
  );
}
