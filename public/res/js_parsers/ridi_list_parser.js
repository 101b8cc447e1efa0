// Version 1: Ridi, a Korean store for e-books.

const SITE = "https://ridibooks.com";
const PAGE = 24;

function getApiConfig() {
  return JSON.stringify({ networkTimeoutInSeconds: 5, parseDetailOnEmptyList: false, supportsAdultFilter: true });
}

function getRequestHeaders() {
  return JSON.stringify({ Accept: "application/json" });
}

function getSearchUrl(query, page) {
  const start = (page - 1) * PAGE;
  return `https://search-api.ridibooks.com/search?site=ridi-store&where=book&what=base&start=${start}&keyword=${encodeURIComponent(query)}`;
}

function parseBookList(text, hidesAdultBooks) {
  const answer = JSON.parse(text);
  const books = answer.books || (answer.book && answer.book.books);
  if (!books) throw new Error("No list of books");
  return JSON.stringify(
    books.map((book) => {
      const people = (role) => (book.authors_info || []).filter((each) => each.role === role).map((each) => each.name);
      const authors = people("author");
      const cover = `https://img.ridicdn.net/cover/${book.b_id}`;
      const isHidden = hidesAdultBooks && book.age_limit >= 19;
      return {
        title: book.title,
        authors: authors.length > 0 ? authors : [book.author],
        translators: people("translator"),
        illustrators: people("illustrator"),
        publisher: book.publisher,
        description: book.desc,
        categories: [book.category_name],
        image: isHidden ? "" : `${cover}/large`,
        detail_image: isHidden ? "" : `${cover}/xxlarge`,
        detail_link_list: [`${SITE}/books/${book.b_id}`],
      };
    }),
  );
}
