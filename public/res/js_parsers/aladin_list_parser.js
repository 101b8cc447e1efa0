// Version 1: Aladin, a Korean book store.

const SITE = "https://www.aladin.co.kr";

function getApiConfig() {
  return JSON.stringify({ networkTimeoutInSeconds: 5, supportsAdultFilter: true });
}

function getSearchUrl(query, page) {
  return `${SITE}/search/wsearchresult.aspx?SearchTarget=Book&SearchWord=${encodeURIComponent(query)}&page=${page}`;
}

function parseBookList(html, hidesAdultBooks) {
  const cards = readBookCards(html, {
    site: SITE,
    book: "wproduct\\.aspx\\?ItemId=(\\d+)",
    authors: 'a[href*="AuthorSearch"]',
    publisher: 'a[href*="PublisherSearch"]',
  });
  return JSON.stringify(
    cards.map(({ html, ...book }) => ({
      ...book,
      title: querySelector(html, ".bo3") || book.title,
      image: hidesAdultBooks && /19세|19금/.test(html) ? "" : book.image,
    })),
  );
}
