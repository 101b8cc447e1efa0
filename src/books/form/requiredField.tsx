import { translate } from "@/text/texts";

/** For a field without which a book can't be saved: it says so itself, as long as it is empty. */
export function requiredField(isEmpty: boolean) {
  return { "aria-required": true, suffix: isEmpty && <span>{translate("books.input.required")}</span> };
}
