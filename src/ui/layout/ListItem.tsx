import { type Key, memo, type ReactNode } from "react";
import { useLanguage } from "../useLanguage";

export interface Entry {
  readonly key: Key;
}

interface ListItemProps {
  entry: Entry;
  render: (entry: Entry) => ReactNode;
}

/** While a long list scrolls, only the items that come into sight are rendered. A new language renders all of them. */
export const ListItem = memo(({ entry, render }: ListItemProps) => {
  useLanguage();
  return render(entry);
});
