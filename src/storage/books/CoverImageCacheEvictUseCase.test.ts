import { expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { locate } from "@/platform/locator";
import { memoryServices } from "../testing/memoryServices";
import { BookRepo } from "./BookRepo";
import { CoverImageCacheEvictUseCase } from "./CoverImageCacheEvictUseCase";

const { evicted } = vi.hoisted(() => ({ evicted: [] as string[] }));
vi.mock("@/platform/webPictures", () => ({ evictWebPicture: async (link: string) => evicted.push(link) }));

test("only covers from the web are forgotten", async () => {
  await memoryServices();
  const images = [
    "https://a.org/1.jpg",
    "http://a.org/2.jpg",
    "https://a.org/1.jpg",
    "verolind_data/images/3.jpg",
    "HTTP://a.org",
    "",
  ];
  for (const image of images) await locate(BookRepo).addNew(new BookModel("", { image }));
  await new CoverImageCacheEvictUseCase().call();
  expect(evicted).toEqual(images.slice(0, 2));
});
