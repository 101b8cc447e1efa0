import { shelfQueries } from "@/books/shelf/shelfQueries";
import { ShelfCardViewModel } from "./ShelfCardViewModel";

export class NotStartedCardViewModel extends ShelfCardViewModel {
  constructor() {
    super(shelfQueries.notStarted, 10);
  }
}
