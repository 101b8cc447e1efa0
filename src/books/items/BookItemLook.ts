import type { ReadStatus } from "@/model/books/ReadStatus";

/** What a list of books shows of each. */
export interface BookItemLook {
  /** Tells of the latest reading with this status. */
  statusForReading?: ReadStatus;
  showsStars?: boolean;
  showsStatusIcon?: boolean;
  /** The series whose list this is: its books show their number. */
  seriesKey?: string;
  // In the grid:
  showsProgress?: boolean;
  // In the list:
  showsTotalLength?: boolean;
  showsPurchaseDate?: boolean;
  showsPurchasePrice?: boolean;
}
