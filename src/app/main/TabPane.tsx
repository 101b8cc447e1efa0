import { createElement, type ReactNode, type RefObject, useEffect, useState } from "react";
import { useContentInLanguage } from "@/ui/useContentInLanguage";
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
  // An element, not its component: React skips one that is still the same when the reader changes the tab.
  const [page, setPage] = useState<ReactNode>(null);
  const content = useContentInLanguage(page);
  const isWanted = isShown && !page;

  useEffect(() => {
    if (!isWanted) return;
    tab.load().then(
      (module) => setPage(createElement(module.default)),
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
      // Otherwise the Tab key stops at it, as at all that scrolls.
      tabIndex={isShown ? undefined : -1}
      onScroll={(event) => {
        if (event.target === event.currentTarget) onScroll(event.currentTarget.scrollTop);
      }}
    >
      {content}
    </div>
  );
}
