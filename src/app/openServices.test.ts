import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { isRegistered, locate, register, registerAll } from "@/platform/locator";
import { PublisherBloc } from "@/state/PublisherBloc";
import { BookRepo } from "@/storage/books/BookRepo";
import { memoryStorage } from "@/storage/testing/memoryStorage";
import { closeServices } from "./openServices";

test("before a new start changes are finished, nobody follows any more, and the files are closed", async () => {
  const storage = await memoryStorage();
  registerAll(storage);
  register(PublisherBloc, () => new PublisherBloc(storage.books, storage.publishers));
  locate(PublisherBloc);
  const db = await storage.main.database();

  await storage.books.addNew(new BookModel("Before", { publisher: "Before" }));
  await closeServices();
  expect(isRegistered(BookRepo)).toBe(false);
  await expect(db.query("select 1")).rejects.toThrow("closed");

  await storage.books.addNew(new BookModel("After", { publisher: "After" }));
  await new Promise((later) => setTimeout(later, 50));
  expect((await storage.publishers.find()).map(({ value }) => value.name)).toEqual(["Before"]);
});
