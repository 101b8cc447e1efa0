import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import type { CSSProperties, ReactNode, Ref } from "react";
import { PopButton } from "../buttons/PopButton";
import { Icon } from "../icons/Icon";
import { usePage } from "../navigation/useRoute";
import { ActionButtons, type ActionItem } from "./ActionButtons";
import styles from "./AppScaffold.module.css";
import { useScrollProgress } from "./useScrollProgress";

interface AppScaffoldProps {
  children: ReactNode;
  title?: ReactNode;
  subtitle?: ReactNode;
  /** Stands below the title and the subtitle. */
  header?: ReactNode;
  actions?: ActionItem[];
  /** Stands on the back button in place of the arrow, where going back ends something on the page. */
  backLabel?: string;
  /** In the place of the arrow. */
  backIcon?: IconDefinition;
  /** Lets the body reach the sides of the page. */
  isWide?: boolean;
  /** On wide screens the page is not the usual column, but as wide as the window. */
  fillsWindow?: boolean;
  /** Gives the body all the height that is left, also when it holds little. */
  isFilled?: boolean;
  /** Space between the header and the body. */
  gap?: number;
  bottomSpace?: number;
  /** The theme's background when not given. */
  background?: string;
  /** Lies still behind what scrolls. */
  decoration?: ReactNode;
  /** A large faint icon, cut off at the bottom corner. */
  watermark?: IconDefinition;
  /** Stays at the bottom of the page, above the keyboard. */
  toolbar?: ReactNode;
  /** The element that scrolls. */
  scrollRef?: Ref<HTMLDivElement>;
}

/** The back button has its full background after a fifth of the bar's height. */
export const barRange = () => 76 / 5;

/** The frame of every page: the way back, the title, the actions, and a body that scrolls. */
export function AppScaffold(props: AppScaffoldProps) {
  const { children, title, subtitle, header, actions = [], isWide, gap = 48, bottomSpace = 64 } = props;
  const page = usePage();
  const [progress, onScroll] = useScrollProgress(barRange);
  return (
    <div
      className={styles.frame}
      data-fills-window={props.fillsWindow}
      style={props.background ? ({ "--ground": props.background } as CSSProperties) : undefined}
    >
      {props.decoration}
      {props.watermark && <Icon icon={props.watermark} size={200} className={styles.watermark} />}
      <div ref={props.scrollRef} className={styles.scroller} onScroll={onScroll}>
        <div className={styles.bar} data-moved={progress > 0 || undefined}>
          {page.canGoBack && (
            <PopButton icon={props.backIcon} label={props.backLabel} backgroundOpacity={progress} />
          )}
          {actions.length > 0 && <ActionButtons actions={actions} />}
        </div>
        {(title || subtitle || header) && (
          <header className={styles.header}>
            {title && (
              <h1 id={page.titleId} className={styles.title}>
                {title}
              </h1>
            )}
            {subtitle && <p className={styles.subtitle}>{subtitle}</p>}
            {header}
          </header>
        )}
        <div
          className={`${isWide ? "" : styles.margins} ${props.isFilled ? styles.filled : ""}`}
          style={{ paddingBlock: `${gap}px ${bottomSpace}px` }}
        >
          {children}
        </div>
      </div>
      {props.toolbar && <div className={styles.toolbar}>{props.toolbar}</div>}
    </div>
  );
}
