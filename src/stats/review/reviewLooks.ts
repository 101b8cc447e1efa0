/*
 * Holds the fixed layout of the review cards: where the words stand and which corners are
 * darkened, looked up by the kind of row. Because the table is a Record over the kinds, a new kind
 * doesn't compile until it has an entry here.
 */
import type { YearlyStatKind } from "@/model/stats/yearReview";
import type { TrianglePosition } from "@/ui/patterns/CornerTrianglePainter";

/**
 * Read by position, so leg and opacity must not be swapped: both are numbers and the compiler
 * wouldn't notice. Legs in the table run from 300 to 800, opacities from 0.2 to 0.5.
 */
type Triangle = [position: TrianglePosition, leg: number, opacity: number];

/**
 * The title has an empty list and so no shading; the other kinds have one or two corners.
 */
interface ReviewLook {
  /**
   * Chosen separately from the corners: total_page has its words and its shade at the bottom,
   * while total_time has words at the top and shade at leftBottom. Moving the words doesn't move
   * the shade.
   */
  place: "top" | "centre" | "bottom";
  /** Shaded corners, so that the words can be read on any pattern. */
  triangles: readonly Triangle[];
}

/** Where the words of each card stand, and which corners are shaded. */
export const reviewLooks: Record<YearlyStatKind, ReviewLook> = {
  title: { place: "centre", triangles: [] },
  book_count: { place: "top", triangles: [["leftTop", 300, 0.3]] },
  total_page: { place: "bottom", triangles: [["rightBottom", 500, 0.5]] },
  book_with_max_pages: {
    place: "top",
    triangles: [
      ["rightTop", 500, 0.3],
      ["leftBottom", 500, 0.3],
    ],
  },
  total_time: { place: "top", triangles: [["leftBottom", 400, 0.4]] },
  book_with_max_time: {
    place: "centre",
    triangles: [
      ["leftTop", 700, 0.3],
      ["leftBottom", 500, 0.2],
    ],
  },
  total_audio_book_time: {
    place: "centre",
    triangles: [
      ["rightTop", 500, 0.4],
      ["rightBottom", 600, 0.2],
    ],
  },
  audio_book_with_max_time: {
    place: "top",
    triangles: [
      ["rightTop", 500, 0.3],
      ["leftBottom", 500, 0.3],
    ],
  },
  month_with_most_books: {
    place: "top",
    triangles: [
      ["leftTop", 500, 0.3],
      ["rightBottom", 500, 0.3],
    ],
  },
  most_read_book_type: {
    place: "bottom",
    triangles: [
      ["rightTop", 800, 0.4],
      ["rightBottom", 300, 0.2],
    ],
  },
  most_read_author: {
    place: "bottom",
    triangles: [
      ["rightTop", 500, 0.3],
      ["leftBottom", 500, 0.3],
    ],
  },
  most_read_publisher: { place: "bottom", triangles: [["leftBottom", 500, 0.3]] },
  total_purchase_price: {
    place: "bottom",
    triangles: [
      ["leftTop", 300, 0.3],
      ["rightTop", 500, 0.3],
    ],
  },
  book_with_max_price: { place: "top", triangles: [["rightBottom", 500, 0.3]] },
  rental_count: { place: "top", triangles: [["rightTop", 300, 0.3]] },
  book_with_max_speed: { place: "top", triangles: [["leftTop", 400, 0.3]] },
  book_with_min_speed: {
    place: "top",
    triangles: [
      ["leftBottom", 400, 0.3],
      ["rightBottom", 300, 0.2],
    ],
  },
  best_streak: {
    place: "centre",
    triangles: [
      ["leftBottom", 300, 0.2],
      ["leftTop", 300, 0.2],
    ],
  },
  total_read_days: {
    place: "top",
    triangles: [
      ["rightTop", 500, 0.3],
      ["rightBottom", 700, 0.3],
    ],
  },
};
