// Version 1: Open Library: the data of one edition, behind the second link of a book.

function parseBookDetail(text) {
  const [edition] = Object.values(JSON.parse(text));
  if (!edition) return "null";
  const { isbn_13 = [], isbn_10 = [] } = edition.identifiers || {};
  const [publisher] = edition.publishers || [];
  const year = /\d{4}/.exec(edition.publish_date || "");
  return JSON.stringify({
    publisher: publisher && publisher.name,
    page: edition.number_of_pages,
    isbn: isbn_13[0] || isbn_10[0],
    publication_date: year ? year[0] : "",
    categories: (edition.subjects || []).slice(0, 5).map((subject) => subject.name),
  });
}
