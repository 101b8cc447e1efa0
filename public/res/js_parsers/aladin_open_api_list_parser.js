// Version 1: The open interface of Aladin, a Korean book store.
// Our server adds the key that it asks for.

const SITE = "https://www.aladin.co.kr";

function getApiConfig() {
  return JSON.stringify({ networkTimeoutInSeconds: 5, parseDetailOnEmptyList: false });
}

function getSearchUrl(query, page) {
  const question = `Query=${encodeURIComponent(query)}&QueryType=Keyword&SearchTarget=Book`;
  return `${SITE}/ttb/api/ItemSearch.aspx?${question}&Start=${page}&MaxResults=20&Cover=Big&Output=JS&Version=20131101`;
}

function parseBookList(text) {
  const { item, errorMessage } = JSON.parse(text.trim().replace(/;$/, ""));
  if (!item) throw new Error(errorMessage || "No list of books");
  return JSON.stringify(
    item.map((book) => ({
      title: book.title,
      ...peopleIn(book.author || ""),
      publisher: book.publisher,
      publication_date: (book.pubDate || "").replaceAll("-", "/"),
      isbn: book.isbn13 || book.isbn,
      image: book.cover,
      description: book.description,
      // From the widest subject to the narrowest.
      categories: (book.categoryName || "").split(">").slice(1, 3),
      detail_link_list: [(book.link || "").replaceAll("&amp;", "&")],
    })),
  );
}

/** "Kim (지은이), Lee, Park (옮긴이)": what people did stands behind the last of them. */
function peopleIn(text) {
  const people = { authors: [], translators: [], illustrators: [], narrators: [] };
  const groups = text.includes("(") ? text.matchAll(/([^()]+)\(([^)]*)\)/g) : [[text, text, ""]];
  for (const [, names, role] of groups) {
    const kind = /옮긴|번역/.test(role)
      ? "translators"
      : /그림|일러스트|삽화/.test(role)
        ? "illustrators"
        : /낭독/.test(role)
          ? "narrators"
          : "authors";
    const all = names.split(",").map((name) => name.trim());
    people[kind].push(...all.filter((name) => name !== ""));
  }
  return people;
}
