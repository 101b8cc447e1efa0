import { describe, expect, test } from "vitest";
import { BookModel, OPEN_READING_END } from "./BookModel";
import { PageLogModel } from "./PageLogModel";
import { PurchaseModel } from "./PurchaseModel";
import { ReadRecordModel } from "./ReadRecordModel";
import { RentalModel } from "./RentalModel";

/** As the database gives it back. */
function stored(book: BookModel): BookModel {
  book.settle();
  return BookModel.fromJson(JSON.parse(JSON.stringify(book.toJson())));
}

function bookWith(...reads: ConstructorParameters<typeof ReadRecordModel>[0][]): BookModel {
  return new BookModel("Momo", { reads: reads.map((read) => new ReadRecordModel(read)) });
}

describe("the map of a book", () => {
  test("a book comes back from the database as it was", () => {
    const book = new BookModel("The  Neverending\tStory ", {
      createdAt: 1000,
      image: "verolind_data/images/1.jpg",
      authors: ["Michael Ende"],
      tags: "#fantasy #german",
      pageType: "PERCENT",
      totalPage: 100,
      realTotalPage: 448.5,
      seriesKey: "s",
      seriesNumber: 2,
      seriesNumberDecimal: 0.5,
      collectionKeys: ["c"],
      bookType: "hardCover",
      reads: [new ReadRecordModel({ status: "PAUSE", start: 5, star: 3.7, comment: "Slow" })],
      purchases: [new PurchaseModel({ from: "Shop", price: 9.5, currencyCode: "EUR", purchasedAt: 7 })],
      rentals: [new RentalModel({ from: "Library", rentalAt: 9, days: 14 })],
    });
    expect(book.title).toBe("The Neverending Story");
    expect(stored(book)).toEqual(book);
    expect(book.tagCount).toBe(2);

    // As the reader typed it into the form.
    book.title = " Momo ";
    expect(stored(book).title).toBe("Momo");
  });

  test("a map with a title alone is a paper book that was not begun", () => {
    const book = BookModel.fromJson({ title: "Momo", created_at: null });
    expect(book).toMatchObject({
      pageType: "PAGE",
      bookType: "paperBook",
      totalPage: 100,
      realTotalPage: 100,
      noteSortType: "CREATED_AT_DESC",
      statusList: ["NOT_STARTED"],
      firstReadStartDate: 0,
      lastReadEndDate: 0,
      lastReadDoneDate: null,
    });
    expect(Date.now() - book.createdAt).toBeLessThan(1000);
  });

  test("the pages of the printed book are only guessed where no count was ever stored", () => {
    const realTotalOf = (map: object) => BookModel.fromJson({ total_page: 320, ...map }).realTotalPage;
    expect(realTotalOf({})).toBe(320);
    expect(realTotalOf({ page_type: "PERCENT" })).toBe(0);
    expect(realTotalOf({ real_total_page: null })).toBe(0);
    expect(realTotalOf({ page_type: "PERCENT", real_total_page: 410 })).toBe(410);
  });

  test("authors of older books are taken from their one text", () => {
    const authorsOf = (map: object) => BookModel.fromJson({ author: "Ann Lee ,  Bo  Ray", ...map }).authors;
    expect(authorsOf({})).toEqual(["Ann Lee", "Bo Ray"]);
    expect(authorsOf({ authors: [] })).toEqual([]);
    expect(authorsOf({ author: "" })).toEqual([]);
  });

  test("tags are written once each, with their right count", () => {
    const book = BookModel.fromJson({ tags: " b a  b c", tag_count: 9 });
    expect(book.tagCount).toBe(9);
    book.settle();
    expect(book.toJson()).toMatchObject({ tags: "b a c", tag_count: 3 });
    expect(new BookModel("").toJson()).toMatchObject({ tags: "", tag_count: 0 });
  });

  test("of a cover text with several lines, the one with the picture stays", () => {
    expect(BookModel.fromJson({ image: "cover\nhttps://a.b/c.png?x=1\n" }).image).toBe(
      "https://a.b/c.png?x=1",
    );
    expect(BookModel.fromJson({ image: "https://a.b/cover" }).image).toBe("https://a.b/cover");
  });

  test("a deleted book keeps nothing but its times", () => {
    const book = new BookModel("Momo", { createdAt: 5 });
    book.deleted = true;
    expect(book.toJson()).toEqual({ created_at: 5, updated_at: 5, deleted: true });
  });

  test("a field of another type makes the book unreadable, a wrong real number does not", () => {
    const odd = [
      { title: 1 },
      { tag_count: 1.5 },
      { wishlist: "yes" },
      { reads: {} },
      { purchases: [{ from: "" }] },
    ];
    for (const map of odd) expect(() => BookModel.fromJson(map)).toThrow(TypeError);
    expect(BookModel.fromJson({ total_page: "320", cur_page: [] })).toMatchObject({
      totalPage: 100,
      curPage: 0,
    });
  });

  test("values are found by their map key, and by no other", () => {
    const book = new BookModel("Momo", { createdAt: 5 });
    expect(book.valueByKey("created_at")).toBe(5);
    expect(book.valueByKey("status_list")).toEqual(["NOT_STARTED"]);
    for (const key of ["deleted", "statusList", "constructor"]) expect(book.valueByKey(key)).toBeUndefined();
  });
});

describe("readings", () => {
  test("an open reading makes its book the latest ended one", () => {
    const book = bookWith(
      { status: "DONE", start: 10, end: 20, star: 4 },
      { nth: 2, status: "READING", start: 30 },
    );
    expect(stored(book)).toMatchObject({
      statusList: ["DONE", "READING"],
      firstReadStartDate: 10,
      lastReadEndDate: OPEN_READING_END,
      firstReadDoneDate: 20,
      lastReadDoneDate: 20,
      lastGiveUpDate: null,
      lastReadDoneStar: 4,
    });
  });

  test("the last finished reading is the one that ended last; done comes before given up", () => {
    const finished = (giveUpEnd: number) =>
      bookWith(
        { status: "DONE", end: 1000, star: 4 },
        { nth: 2, status: "GIVE_UP", end: giveUpEnd, star: 1 },
        { nth: 3, status: "DONE", end: 500, star: 5 },
      );
    expect(finished(1000)).toMatchObject({
      lastFinishedReadDate: 1000,
      lastReadDoneStar: 4,
      firstReadDoneDate: 500,
    });
    expect(finished(2000)).toMatchObject({
      lastFinishedReadDate: 2000,
      lastReadDoneStar: 1,
      lastReadDoneDate: 1000,
    });
  });

  test("a new reading takes the next number and the book's units, and nothing of earlier readings", () => {
    const book = bookWith({ nth: 3, status: "DONE", page: 90, star: 5 }, { nth: 1, status: "DONE" });
    book.pageType = "EPISODE";
    book.totalPage = 12;
    const read = book.newRead("READING", 77);
    expect(read).toMatchObject({ nth: 4, start: 77, pageType: "EPISODE", totalPage: 12, page: 0, star: 0 });
    expect(book.latestRead()).toBe(read);
    expect(book.statusList).toEqual(["DONE", "READING"]);
  });

  test("a changed copy of a reading replaces its values and keeps when it was made", () => {
    const book = bookWith({ createdAt: 5, status: "READING", start: 10 });
    const done = new ReadRecordModel({ createdAt: 99, status: "DONE", start: 10, end: 20 });
    done.star = 4.7;
    book.replaceRead(done);
    expect(book.reads).toHaveLength(1);
    expect(book.reads[0]).toMatchObject({ createdAt: 5, status: "DONE", end: 20, star: 4.5 });
    expect(book.lastReadDoneDate).toBe(20);
  });
});

describe("purchases and rentals", () => {
  test("the last purchase is the one entered last, and goes with it", () => {
    const purchases = [3, 1].map((day) => new PurchaseModel({ purchasedAt: day, price: day * 10 }));
    const book = stored(new BookModel("Momo", { purchases }));
    expect(book).toMatchObject({ lastPurchaseDate: 1, lastPurchasePrice: 10 });
    book.purchases = [];
    expect(stored(book)).toMatchObject({ lastPurchaseDate: null, lastPurchasePrice: null });
  });

  test("the nearest rental is the one due first among those not returned", () => {
    const march = (day: number) => new Date(2026, 2, day).getTime();
    const rentals = [
      new RentalModel({ from: "returned", rentalAt: march(1), days: 1, returnedAt: march(2) }),
      new RentalModel({ from: "later", rentalAt: march(1), days: 20 }),
      new RentalModel({ from: "first", rentalAt: march(1), days: 10 }),
      new RentalModel({ from: "same day", rentalAt: march(6), days: 5 }),
    ];
    const book = new BookModel("Momo", { rentals });
    expect(book.nearestDueRental()?.from).toBe("same day");
    expect(book).toMatchObject({
      nearestReturnDueDate: march(11),
      nearestReturnDueDateWithOverdue: march(11),
    });
    for (const rental of rentals) rental.returnedAt = march(12);
    book.refreshNearestReturnDue();
    expect(stored(book)).toMatchObject({ nearestReturnDueDate: null, nearestReturnDueDateWithOverdue: null });
  });
});

test("a finished book is at its end, or where its reader was last when nobody knows how long it is", () => {
  const logs = { pageLogList: [new PageLogModel({ page: 80, createdAt: 6 })] };
  const book = bookWith({ status: "DONE", start: 5, end: 9, ...logs });
  const pageOf = (totalPage: number) => {
    Object.assign(book, { totalPage, curPage: 80 }).settleReads();
    return book.curPage;
  };
  expect([0, 300].map(pageOf)).toEqual([80, 300]);
});

test("a reading that was moved by its day is found again, also among others that a list made at the same time", () => {
  const made = { status: "DONE", createdAt: 1 } as const;
  const reads = [{}, {}, { start: 5, end: 8 }].map(
    (days, index) => new ReadRecordModel({ nth: index + 1, ...made, ...days }),
  );
  const book = new BookModel("Emma", { reads });
  const before = stored(book);
  const found = () => before.reads.map((read) => book.reads.indexOf(book.sameReading(read, before)!));
  expect(found()).toEqual([0, 1, 2]);
  const moved = book.reads[0]!;
  moved.end = 20;
  book.settleReads();
  expect(book.sameReading(before.reads[0]!, before)).toBe(moved);
  expect(found().slice(2)).toEqual([1]);

  const [first, second] = before.reads;
  Object.assign(first!, { comment: "A wonder" });
  Object.assign(second!, { comment: "Not again" });
  const later = stored(before);
  later.reads[1]!.end = 20;
  later.settleReads();
  expect(later.sameReading(first!, before)?.comment).toBe("A wonder");
});

test("a book keeps its length when it returns to a reading of which a list told none", () => {
  const reads = [new ReadRecordModel({ status: "READING", start: 5 })];
  const book = new BookModel("Emma", { totalPage: 300, realTotalPage: 320, reads });
  book.returnToLatestRead();
  for (const each of [book, book.reads[0]])
    expect(each).toMatchObject({ totalPage: 300, realTotalPage: 320 });
});
