import { useEffect, useState } from "react";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import type { Repo } from "@/storage/Repo";

// biome-ignore lint/suspicious/noExplicitAny: any store whose records have a name
type NamedStore = abstract new (...args: any[]) => Pick<Repo<any, any>, "readFields">;

/** The names in a store, to be offered while the reader types. None until they are read. */
export function useKnownNames(store: NamedStore): readonly string[] {
  const [names, setNames] = useState<readonly string[]>([]);
  useEffect(() => {
    let isShown = true;
    locate(store)
      .readFields(["name"])
      .then(
        (records) => {
          // Two series may have the same name.
          const found = new Set(records.map(({ fields }) => fields.name as string));
          if (isShown) setNames([...found].sort());
        },
        (error) => logError("There are no names to offer", error),
      );
    return () => {
      isShown = false;
    };
  }, [store]);
  return names;
}
