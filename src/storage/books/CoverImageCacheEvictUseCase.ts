import { locate } from "@/platform/locator";
import { evictWebPicture } from "@/platform/webPictures";
import { isHttpUrl } from "@/text/links";
import { BookRepo } from "./BookRepo";

/** Forgets the covers from the web, so that each is fetched anew when it is shown. */
export class CoverImageCacheEvictUseCase {
  constructor(private readonly books = locate(BookRepo)) {}

  async call(): Promise<void> {
    const books = await this.books.readFields(["image"]);
    const links = new Set(books.map(({ fields }) => fields.image).filter(isHttpUrl));
    await Promise.all([...links].map(evictWebPicture));
  }
}
