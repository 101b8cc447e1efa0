import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import type { ReactNode, Ref } from "react";
import { usePage } from "@/ui/navigation/useRoute";
import styles from "./AppScaffold.module.css";
import { BackButton } from "./BackButton";

/** A button in the top corner of a page. */
export interface ActionItem {
  icon: IconDefinition;
  /** Said by a screen reader, and shown beside the icon when `showsLabel` is set. */
  label: string;
  showsLabel?: boolean;
  color?: string;
  onTap: () => void;
}

interface AppScaffoldProps {
  title?: ReactNode;
  subtitle?: ReactNode;
  /** Stands under the title. */
  header?: ReactNode;
  actions?: ActionItem[];
  children: ReactNode;
  /** Leaves out the margins beside the body. */
  isWide?: boolean;
  scrollRef?: Ref<HTMLDivElement>;
}

/** The frame of every page: the back button, the title, the actions and a body that scrolls. */
export function AppScaffold({ title, subtitle, header, children, isWide, scrollRef }: AppScaffoldProps) {
  const page = usePage();
  return (
    <div ref={scrollRef} className={styles.page}>
      <div className={styles.bar}>{page.canGoBack && <BackButton />}</div>
      <header className={styles.header}>
        {title && <h1 id={page.titleId}>{title}</h1>}
        {subtitle && <p>{subtitle}</p>}
        {header}
      </header>
      <div className={isWide ? undefined : styles.body}>{children}</div>
    </div>
  );
}
