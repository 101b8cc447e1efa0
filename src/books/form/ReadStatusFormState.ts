import type { ReadStatus } from "@/model/ReadStatus";

/** Where the reader stands with a new book. */
export interface ReadStatusFormState {
  status: ReadStatus;
  /** Days; null while they are not known, or have no meaning for the status. */
  start: Date | null;
  end: Date | null;
  pause: Date | null;
  star: number;
  comment: string;
}

export const notStarted: ReadStatusFormState = {
  status: "NOT_STARTED",
  start: null,
  end: null,
  pause: null,
  star: 0,
  comment: "",
};
