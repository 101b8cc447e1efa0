import { translateCount } from "./texts";

export function bookCountText(count: number): string {
  return translateCount("books.count", count);
}
