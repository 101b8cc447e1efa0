import { type ComponentType, type RefObject, useEffect, useState } from "react";
import type { MainTab } from "../tabs";
import styles from "./TabPane.module.css";

interface TabPaneProps {
  tab: MainTab;
  isShown: boolean;
  scroller: RefObject<HTMLDivElement | null>;
  onScroll: (offset: number) => void;
}

/** One tab, from its first showing on. It is kept as the reader left it. */
export function TabPane({ tab, isShown, scroller, onScroll }: TabPaneProps) {
  const [Page, setPage] = useState<ComponentType | null>(null);
  const isWanted = isShown && !Page;

  useEffect(() => {
    if (!isWanted) return;
    tab.load().then(
      (module) => setPage(() => module.default),
      (error) =>
        // The main page then offers to try again.
        setPage(() => {
          throw error;
        }),
    );
  }, [tab, isWanted]);

  return (
    <div
      ref={scroller}
      className={styles.pane}
      data-hidden={!isShown || undefined}
      onScroll={(event) => {
        if (event.target === event.currentTarget) onScroll(event.currentTarget.scrollTop);
      }}
    >
      {Page && <Page />}
    </div>
  );
}
