import type { CSSProperties } from "react";
import { translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { Icon } from "@/ui/icons/Icon";
import type { MainTab } from "../tabs";
import styles from "./MainBottomBar.module.css";

interface MainBottomBarProps {
  tabs: readonly MainTab[];
  current: MainTab;
  /** Also for the current one. */
  onSelect: (tab: MainTab) => void;
}

/** Floats over the tabs. A bubble glides to the one that is shown. */
export function MainBottomBar({ tabs, current, onSelect }: MainBottomBarProps) {
  const places = { "--tabs": tabs.length, "--place": tabs.indexOf(current) } as CSSProperties;
  return (
    <nav data-foot className={styles.bar} style={places} aria-label={translate("main.tabs")}>
      <div className={styles.track}>
        <div className={styles.bubble} />
      </div>
      {tabs.map((tab) => (
        <TapArea
          key={tab.index}
          className={styles.tab}
          aria-label={translate(tab.labelKey)}
          aria-current={tab === current ? "page" : undefined}
          onTap={() => onSelect(tab)}
        >
          <Icon icon={tab.icon} size={24} />
        </TapArea>
      ))}
    </nav>
  );
}
