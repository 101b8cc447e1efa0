import { expect, test } from "vitest";
import type { SearchSource } from "@/model/books/SearchSource";
import { memoryCrawler } from "../testing/memoryCrawler";
import { answerOfOpenLibrary } from "../testing/openLibrary";

const json = (value: unknown) => JSON.stringify(value);

test("Open Library: words lead to works, an ISBN to its edition", async () => {
  const asked: string[] = [];
  const crawler = memoryCrawler("openLibrarySearchBookOpenApi", ({ url }) => {
    asked.push(url);
    return json(answerOfOpenLibrary(url));
  });
  const [house, tables] = await crawler.searchBooks("tide & time", 1);
  expect(house).toMatchObject({
    title: "The Tide House",
    authors: ["Mara Lindqvist"],
    detailImage: "https://covers.openlibrary.org/b/id/101-L.jpg",
    detailLink: "https://openlibrary.org/works/OL1W",
    isbn: "",
  });
  expect(tables).toMatchObject({ title: 'Tide "Tables" of the North', publisher: "", image: "" });
  expect(await crawler.getDetail(house!)).toMatchObject({
    title: "The Tide House",
    publisher: "Harbour Press",
    page: 312,
    isbn: "9780141439587",
    detailLink: "https://openlibrary.org/works/OL1W",
  });
  expect(await crawler.searchBooks("tide", 2)).toEqual([]);

  expect(await crawler.searchBooks("978-0-14-143958-7", 1)).toMatchObject([
    { title: "The Tide House: a novel", isbn: "9780141439587", page: 312, publicationDate: { year: 2009 } },
  ]);
  expect(await crawler.searchBooks("9780141439587", 2)).toEqual([]);
  expect(await crawler.searchBooks("9780000000000", 1)).toEqual([]);
  // Once more than there are answers: the page for people is never fetched.
  expect(asked).toHaveLength(5);
  await expect(
    memoryCrawler("openLibrarySearchBookOpenApi", () => "<p>busy").searchBooks("a", 1),
  ).rejects.toThrow();
});

test("Aladin's open interface: everybody stands where his work belongs", async () => {
  const item = {
    title: "밤의 책 - 이야기",
    author: "김하나, 이둘 (지은이), 박셋 (옮긴이), 최넷 (그림)",
    publisher: "바다",
    pubDate: "2018-06-08",
    isbn13: "9788937460449",
    cover: "http://image.example/1.jpg",
    categoryName: "국내도서>소설/시/희곡>한국소설>2000년대",
    link: "http://www.aladin.co.kr/shop/wproduct.aspx?ItemId=1&amp;partner=openAPI",
  };
  const search = (answer: string) =>
    memoryCrawler("aladinSearchBookOpenApi", () => answer).searchBooks("밤", 1);
  expect(await search(`${json({ item: [item, { title: "둘", author: "김하나" }] })};`)).toMatchObject([
    {
      title: "밤의 책 - 이야기",
      authors: ["김하나", "이둘"],
      translators: ["박셋"],
      illustrators: ["최넷"],
      publicationDate: { year: 2018, month: 6, day: 8 },
      categories: ["소설/시/희곡", "한국소설"],
      detailLink: "https://www.aladin.co.kr/shop/wproduct.aspx?ItemId=1&partner=openAPI",
    },
    { title: "둘", authors: ["김하나"] },
  ]);
  expect(await search(json({ item: [] }))).toEqual([]);
  await expect(search(json({ errorCode: 100, errorMessage: "key" }))).rejects.toThrow();
});

test("Rakuten: words and ISBNs have an interface each", async () => {
  const Item = {
    title: "海の本",
    subTitle: "潮",
    author: "山田花子/佐藤一",
    publisherName: "港社",
    isbn: "9784101010014",
    salesDate: "2018年06月08日",
    itemUrl: "https://books.rakuten.co.jp/rb/1/",
    largeImageUrl: "https://thumbnail.example/1.jpg?_ex=200x200",
  };
  const asked: string[] = [];
  const crawler = memoryCrawler("rakutenBookCrawlerApi", ({ url }) => {
    asked.push(url);
    return json({ Items: [{ Item }] });
  });
  expect(await crawler.searchBooks("海", 2)).toMatchObject([
    {
      title: "海の本 潮",
      authors: ["山田花子", "佐藤一"],
      image: "https://thumbnail.example/1.jpg",
      publicationDate: { year: 2018, month: 6, day: 8 },
    },
  ]);
  await crawler.searchBooks("978-4101010014", 1);
  expect(asked[0]).toMatch(/BooksTotal.*keyword=%E6%B5%B7&page=2/);
  expect(asked[1]).toMatch(/BooksBook.*isbn=9784101010014/);
});

test("Ridi: covers of books for adults are left out when the reader wants that", async () => {
  const book = (b_id: string, age_limit: number) => ({
    b_id,
    age_limit,
    title: "밤",
    author: "김",
    publisher: "바다",
    authors_info: [
      { role: "author", name: "김하나" },
      { role: "translator", name: "박셋" },
    ],
  });
  const crawler = memoryCrawler("ridiSearchBookApi", () => json({ books: [book("1", 0), book("2", 19)] }));
  crawler.useAdultFilter = true;
  expect(await crawler.searchBooks("밤", 1)).toMatchObject([
    { authors: ["김하나"], translators: ["박셋"], image: "https://img.ridicdn.net/cover/1/large" },
    { image: "" },
  ]);
});

interface Shop {
  /** One book in a page of results, in the way of the shop. */
  row: (id: string, title: string) => string;
  ids: [string, string];
  /** The address of the first book. */
  link: string;
  authors?: string[];
  publisher?: string;
  isbn?: string;
}

const picture = '<img src="data:image/gif;base64,R0" data-src="//covers.example/1.jpg" alt="">';
const byLink = (address: (id: string) => string) => (id: string, title: string) =>
  `<li><a href="${address(id)}">${picture}</a><div><a href="${address(id)}">${title}</a>
   <a href="/author/7">Ann Lee</a><span class="publisher">Harbour</span><b>12.00</b></div></li>`;
const byEan = (address: (id: string) => string): Pick<Shop, "row" | "ids" | "isbn"> => ({
  row: byLink(address),
  ids: ["9780141439587", "9780141439680"],
  isbn: "9780141439587",
});

const shops: Partial<Record<SearchSource, Shop>> = {
  yes24BookCrawlerApi: {
    row: (id, title) =>
      `<li><a href="/Product/Goods/${id}">${picture}</a><a class="gd_name" href="/Product/Goods/${id}">${title}</a>
       <span class="info_auth"><a>Ann Lee</a> 저</span><span class="info_pub"><a>Harbour</a></span><span class="info_date">2018년 06월</span></li>`,
    ids: ["101", "102"],
    link: "https://www.yes24.com/Product/Goods/101",
  },
  aladinBookCrawlerApi: {
    row: (id, title) =>
      `<div><a href="/shop/wproduct.aspx?ItemId=${id}">${picture}</a><ul><li><a class="bo3" href="/shop/wproduct.aspx?ItemId=${id}"><b>${title}</b></a></li>
       <li><a href="/search/wsearchresult.aspx?AuthorSearch=1">Ann Lee</a> (지은이) | <a href="/search/wsearchresult.aspx?PublisherSearch=1">Harbour</a></li></ul></div>`,
    ids: ["101", "102"],
    link: "https://www.aladin.co.kr/shop/wproduct.aspx?ItemId=101",
  },
  goodreadsBookCrawlerApi: {
    row: (id, title) =>
      `<table><tr itemtype="http://schema.org/Book"><td><a href="/book/show/${id}.X">${picture}</a></td><td><a class="bookTitle" href="/book/show/${id}.X"><span>${title}</span></a>
       by <a class="authorName" href="/author/show/1"><span>Ann Lee</span></a> 4.01 avg rating — published 1990</td></tr></table>`,
    ids: ["101", "102"],
    link: "https://www.goodreads.com/book/show/101.X",
    publisher: "",
  },
  amazonJpBookCrawlerApi: {
    row: (id, title) =>
      `<div><a href="/x/dp/${id}/ref=sr_1"><img src="https://covers.example/1.jpg"></a><h2><a href="/x/dp/${id}/ref=sr_2">${title}</a></h2><a href="/s?author=1">Ann Lee</a></div>`,
    ids: ["0141439580", "B000000001"],
    link: "https://www.amazon.co.jp/dp/0141439580",
    publisher: "",
    isbn: "0141439580",
  },
  dangDangSearchBookApi: {
    row: (id, title) =>
      `<li><a class="pic" href="//product.dangdang.com/${id}.html">${picture}</a><a name="itemlist-title" href="//product.dangdang.com/${id}.html">${title}</a>
       <a name="itemlist-author">Ann Lee</a><a name="P_cbs">Harbour</a></li>`,
    ids: ["101", "102"],
    link: "https://product.dangdang.com/101.html",
  },
  kingstoneBookCrawlerApi: {
    row: (id, title) =>
      `<li><a href="/basic/${id}/">${picture}</a><h3><a href="/basic/${id}/">${title}</a></h3><span class="author"><a>Ann Lee</a></span><span class="publish"><a>Harbour</a></span></li>`,
    ids: ["101", "102"],
    link: "https://www.kingstone.com.tw/basic/101/",
  },
  booksComCrawlerApi: {
    row: (id, title) =>
      `<div><a href="//search.books.com.tw/redirect/move/item/${id}/page/1">${picture}</a><h4><a href="//search.books.com.tw/redirect/move/item/${id}/page/1">${title}</a></h4><a rel="go_author">Ann Lee</a><a rel="mid_publish">Harbour</a></div>`,
    ids: ["0010000001", "0010000002"],
    link: "https://www.books.com.tw/products/0010000001",
  },
  labirintBookCrawlerApi: {
    row: (id, title) =>
      `<div><a href="/books/${id}/">${picture}</a><a href="/books/${id}/">${title}</a><a href="/authors/1/">Ann Lee</a><a href="/pubhouse/1/">Harbour</a></div>`,
    ids: ["101", "102"],
    link: "https://www.labirint.ru/books/101/",
  },
  bookvoedBookCrawlerApi: {
    row: byLink((id) => `/product/${id}`),
    ids: ["tide-101", "tide-102"],
    link: "https://www.bookvoed.ru/product/tide-101",
  },
  thaliaBookCrawlerApi: {
    row: byLink((id) => `/shop/home/artikeldetails/${id}`),
    ids: ["A101", "A102"],
    link: "https://www.thalia.de/shop/home/artikeldetails/A101",
  },
  agapeaBookCrawlerApi: {
    ...byEan((id) => `/Ann-Lee/Tide-${id}-i.htm`),
    link: "https://www.agapea.com/Ann-Lee/Tide-9780141439587-i.htm",
  },
  libraccioBookCrawlerApi: {
    ...byEan((id) => `/libro/${id}/ann-lee/tide.html`),
    link: "https://www.libraccio.it/libro/9780141439587/ann-lee/tide.html",
  },
  placeDesLibrairesBookCrawlerApi: {
    ...byEan((id) => `/livre/${id}-tide-ann-lee/`),
    link: "https://www.placedeslibraires.fr/livre/9780141439587-tide-ann-lee/",
  },
};

// The pages are made up after what is known of the shops: nobody could look at them here.
test.each(Object.entries(shops))("%s: a made-up page is read", async (name, shop) => {
  const { row, ids, link, authors = ["Ann Lee"], publisher = "Harbour", isbn = "" } = shop;
  const frame = (rows: string) =>
    `<body><form><input type="search"></form><a href="/">Home</a><ul>${rows}</ul></body>`;
  const data = { "@type": "Book", name: "Tide", publisher: "Harbour Press", numberOfPages: 200 };
  const detail = `<span id="productTitle">Tide</span><script type="application/ld+json">${json(data)}</script>`;
  const crawl = (page: string) =>
    memoryCrawler(name as SearchSource, ({ url }) => (url === link ? detail : page));

  const crawler = crawl(frame(row(ids[0], "“Tide” &amp;\n 'Time'") + row(ids[1], "Emma")));
  const found = await crawler.searchBooks('a "b"', 1);
  expect(found.map(({ title }) => title)).toEqual(["“Tide” & 'Time'", "Emma"]);
  expect(found[0]).toMatchObject({ authors, publisher, isbn, detailLink: link });
  expect(found[0]!.image).toMatch(/^https:\/\/(covers\.example\/1\.jpg|image\.yes24\.com\/goods\/101\/L)$/);
  expect((await crawler.getDetail(found[0]!)).title).toBe("Tide");

  // A search that led straight to the book: the others there are only recommended.
  const straight = await crawl(detail + frame(row(ids[1], "Emma"))).searchBooks("9780141439587", 1);
  expect(straight.map(({ title }) => title)).toEqual(["Tide"]);
  expect(await crawl(frame("<p>Nothing</p>")).searchBooks("a", 1)).toEqual([]);
  await expect(crawl("<h1>Robot check</h1>").searchBooks("a", 1)).rejects.toThrow();
  const nothing = `<title>a - search</title>${frame("<p>Nothing</p>")}<h2>We use cookies</h2>`;
  expect(await crawl(nothing).searchBooks("a", 1)).toEqual([]);
  for (const words of ["Cookies and Milk", "Access Denied"]) {
    const repeated = `<title>${words} | Shop</title><input value="${words}"><h1>Nothing for ${words}</h1>`;
    expect(await crawl(repeated).searchBooks(words, 1)).toEqual([]);
  }
  for (const other of [
    '<form action="/captcha"><input></form>',
    `<title>Before you continue</title>${frame("")}`,
    `${frame("")}<form action="https://consent.example/save"><button>Accept all</button></form>`,
  ]) {
    await expect(crawl(other).searchBooks("a", 1)).rejects.toThrow();
  }
});
