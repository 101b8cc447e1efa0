import { useState } from "react";
import { isSameValue } from "@/model/isSameValue";

/** The object of an earlier drawing while a new one holds the same, for what compares objects. */
export function useSame<T>(value: T): T {
  const [kept, keep] = useState(value);
  if (isSameValue(kept, value)) return kept;
  keep(value);
  return value;
}
