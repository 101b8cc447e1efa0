/** What Open Library answers, in the shape that its documentation tells. For tests. */

const edition = {
  url: "https://openlibrary.org/books/OL24364628M/The_Tide_House",
  title: "The Tide House",
  subtitle: "a novel",
  authors: [{ url: "https://openlibrary.org/authors/OL1A", name: "Mara Lindqvist" }],
  publishers: [{ name: "Harbour Press" }],
  publish_date: "March 2009",
  number_of_pages: 312,
  identifiers: { isbn_10: ["0141439580"], isbn_13: ["9780141439587"], openlibrary: ["OL24364628M"] },
  subjects: [
    { name: "Fiction", url: "https://openlibrary.org/subjects/fiction" },
    { name: "Sea stories", url: "https://openlibrary.org/subjects/sea_stories" },
  ],
  cover: {
    small: "https://covers.openlibrary.org/b/id/101-S.jpg",
    medium: "https://covers.openlibrary.org/b/id/101-M.jpg",
    large: "https://covers.openlibrary.org/b/id/101-L.jpg",
  },
};

const works = [
  {
    key: "/works/OL1W",
    title: "The Tide House",
    author_name: ["Mara Lindqvist"],
    publisher: ["Harbour Press", "Norden Forlag"],
    cover_i: 101,
    cover_edition_key: "OL24364628M",
    number_of_pages_median: 304,
    first_publish_year: 2007,
  },
  { key: "/works/OL2W", title: 'Tide "Tables"\nof the North', author_name: ["Ines Okafor", "Jo Park"] },
  { key: "/works/OL3W", title: "(Sic)", publisher: ["Small House"] },
  {
    key: "/works/OL4W",
    title: "High Tide at the Lighthouse Café, and Other Stories",
    cover_i: 104,
    author_name: ["Tomas Reyes"],
    publisher: ["Northgate"],
    number_of_pages_median: 188,
  },
  { key: "/works/OL5W", title: "Ebb and Flow", author_name: ["Ada Winter"], cover_i: 105 },
  { key: "/works/OL6W", title: "The Last Tide Mill", author_name: ["Bram de Wit"], cover_i: 106 },
];

const found = (docs: unknown[]) => ({ numFound: docs.length, start: 0, numFoundExact: true, docs });

/** The answer to an address of the open interface. */
export function answerOfOpenLibrary(link: string): unknown {
  const { pathname, searchParams: asked } = new URL(link);
  if (pathname === "/search.json") {
    return found(/tide|harbour/i.test(asked.get("q") ?? "") && asked.get("page") === "1" ? works : []);
  }
  const key = asked.get("bibkeys") ?? "";
  return ["ISBN:9780141439587", "OLID:OL24364628M"].includes(key) ? { [key]: edition } : {};
}
