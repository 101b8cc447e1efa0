// Version 1: Open Library, https://openlibrary.org/developers/api.
// An ISBN leads to its very edition, words lead to works.

const SITE = "https://openlibrary.org";
const FIELDS = [
  "key", "title", "subtitle", "author_name", "publisher", "cover_i", "cover_edition_key",
  "number_of_pages_median", "first_publish_year",
];

function getApiConfig() {
  return JSON.stringify({
    networkTimeoutInSeconds: 5,
    isFirstDetailForReaders: true,
    parseDetailOnEmptyList: false,
    removeParenthesesInTitle: false,
    removeSquareBracketsInTitle: false,
  });
}

function getRequestHeaders() {
  return JSON.stringify({ Accept: "application/json" });
}

function getSearchUrl(query, page) {
  const isbn = query.replace(/[\s-]/g, "").toUpperCase();
  if (/^(97[89]\d{10}|\d{9}[\dX])$/.test(isbn)) {
    // There is one page of it.
    return page > 1 ? "" : `${SITE}/api/books?bibkeys=ISBN:${isbn}&format=json&jscmd=data`;
  }
  return `${SITE}/search.json?q=${encodeURIComponent(query)}&page=${page}&limit=20&fields=${FIELDS.join(",")}`;
}

function parseBookList(text) {
  const answer = JSON.parse(text);
  return JSON.stringify(Array.isArray(answer.docs) ? answer.docs.map(readWork) : Object.entries(answer).map(readEdition));
}

function readWork(work) {
  const edition = work.cover_edition_key;
  return {
    title: titleOf(work),
    authors: work.author_name,
    // All that ever published the work; one alone is that of the edition at hand.
    publisher: work.publisher && work.publisher.length === 1 ? work.publisher[0] : "",
    page: work.number_of_pages_median,
    publication_date: String(work.first_publish_year || ""),
    image: work.cover_i ? `https://covers.openlibrary.org/b/id/${work.cover_i}-M.jpg` : "",
    detail_image: work.cover_i ? `https://covers.openlibrary.org/b/id/${work.cover_i}-L.jpg` : "",
    // The page for people, then the data.
    detail_link_list: [
      SITE + work.key,
      ...(edition ? [`${SITE}/api/books?bibkeys=OLID:${edition}&format=json&jscmd=data`] : []),
    ],
  };
}

function readEdition([key, edition]) {
  const names = (list) => (list || []).map((each) => each.name);
  const cover = edition.cover || {};
  return {
    title: titleOf(edition),
    authors: names(edition.authors),
    publisher: names(edition.publishers)[0],
    page: edition.number_of_pages,
    publication_date: dateOf(edition.publish_date),
    isbn: key.startsWith("ISBN:") ? key.slice(5) : "",
    categories: names(edition.subjects).slice(0, 5),
    image: cover.medium || cover.large,
    detail_image: cover.large,
    detail_link_list: [edition.url],
  };
}

function titleOf({ title, subtitle }) {
  return subtitle ? `${title}: ${subtitle}` : title;
}

function dateOf(text) {
  const year = /\d{4}/.exec(text || "");
  return year ? year[0] : "";
}
