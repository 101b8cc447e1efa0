import { type ReactNode, type Ref, useRef } from "react";
import { PopButton } from "../buttons/PopButton";
import { usePage } from "../navigation/useRoute";
import { ActionButtons, type ActionItem } from "./ActionButtons";
import styles from "./LargeTitleScaffold.module.css";
import { useScrollProgress } from "./useScrollProgress";

interface LargeTitleScaffoldProps {
  title: string;
  /** The search field. It moves up beside the back button while the page scrolls. */
  search: ReactNode;
  actions?: ActionItem[];
  children: ReactNode;
  /** On wide screens the page is not the usual column, but as wide as the window. */
  fillsWindow?: boolean;
  /** The element that scrolls. */
  scrollRef?: Ref<HTMLDivElement>;
}

/** The frame of list and search pages, whose large title makes room for the search field. */
export function LargeTitleScaffold(props: LargeTitleScaffoldProps) {
  const { title, search, actions = [], children, scrollRef } = props;
  const page = usePage();
  const heading = useRef<HTMLHeadingElement>(null);
  const [progress, onScroll] = useScrollProgress(
    () => heading.current!.offsetTop + heading.current!.offsetHeight,
  );
  // Gone before the title reaches the back button.
  const opacity = Math.max(1 - 3 * progress, 0);
  return (
    <div
      ref={scrollRef}
      className={styles.scroller}
      data-fills-window={props.fillsWindow}
      onScroll={onScroll}
    >
      <div className={styles.backdrop} style={{ opacity: progress }} />
      <div className={styles.bar}>
        {page.canGoBack && <PopButton backgroundOpacity={0} />}
        {actions.length > 0 && (
          <div style={{ opacity }} inert={opacity === 0}>
            <ActionButtons actions={actions} />
          </div>
        )}
      </div>
      <h1 ref={heading} id={page.titleId} className={styles.title} style={{ opacity }}>
        {title}
      </h1>
      <div className={styles.search} style={{ paddingInlineStart: 48 * progress }}>
        {search}
      </div>
      {children}
    </div>
  );
}
