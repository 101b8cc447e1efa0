import { translate } from "./texts";

export function bookCountText(count: number): string {
  return translate("books.count", { count });
}
