// Version 1: Books.com.tw, a book store in Taiwan.

const SITE = "https://www.books.com.tw";

function getApiConfig() {
  return JSON.stringify({ networkTimeoutInSeconds: 5 });
}

function getSearchUrl(query, page) {
  return `https://search.books.com.tw/search/query/key/${encodeURIComponent(query)}/cat/BKA/page/${page}`;
}

function parseBookList(html) {
  const cards = readBookCards(html, {
    site: SITE,
    book: "(?:/item/|/products/)(\\w{10})",
    authors: 'a[rel="go_author"]',
    publisher: 'a[rel="mid_publish"]',
  });
  // The links of the list only count the taps.
  return JSON.stringify(
    cards.map(({ html, id, ...book }) => ({ ...book, detail_link_list: [`${SITE}/products/${id}`] })),
  );
}
