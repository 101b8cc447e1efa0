// Version 1: The open interface of Rakuten Books, a Japanese book store.
// Our server adds the key that it asks for.

const SERVICE = "https://app.rakuten.co.jp/services/api";

function getApiConfig() {
  return JSON.stringify({ networkTimeoutInSeconds: 5, parseDetailOnEmptyList: false });
}

function getSearchUrl(query, page) {
  const isbn = query.replace(/[\s-]/g, "");
  return /^97[89]\d{10}$/.test(isbn)
    ? `${SERVICE}/BooksBook/Search/20170404?format=json&isbn=${isbn}&page=${page}`
    : `${SERVICE}/BooksTotal/Search/20170404?format=json&booksGenreId=001&keyword=${encodeURIComponent(query)}&page=${page}`;
}

function parseBookList(text) {
  const { Items, error_description } = JSON.parse(text);
  if (!Items) throw new Error(error_description || "No list of books");
  return JSON.stringify(
    Items.map(({ Item: book }) => ({
      title: [book.title, book.subTitle].filter(Boolean).join(" "),
      authors: (book.author || "").split("/").filter(Boolean),
      publisher: book.publisherName,
      // "2018年06月08日", and "2018年06月上旬" for a third of a month.
      publication_date: ((book.salesDate || "").match(/\d+/g) || []).join("/"),
      isbn: book.isbn,
      description: book.itemCaption,
      image: (book.largeImageUrl || "").replace(/\?.*/, ""),
      detail_link_list: [book.itemUrl],
    })),
  );
}
