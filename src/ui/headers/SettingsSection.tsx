import type { ReactNode } from "react";
import { translate } from "@/text/texts";
import { IconTapButton } from "../buttons/IconTapButton";
import { TapArea } from "../buttons/TapArea";
import type { ActionItem } from "../page/ActionButtons";
import { InitialsAvatar } from "../pictures/InitialsAvatar";
import { ShrinkingText } from "../words/ShrinkingText";
import styles from "./SettingsSection.module.css";

interface SettingsSectionProps {
  title: string;
  message: string;
  /** Of the words and glyphs; the one that goes with the main colour when not given. */
  color?: string;
  actions?: ActionItem[];
  /** Shows the way to the reader's own page. */
  profile?: { name: string; image: string; onTap: () => void };
  className?: string;
  /** Stands below the message. */
  children?: ReactNode;
}

/** The header of the main pages, on the coloured ground at their top. */
export function SettingsSection(props: SettingsSectionProps) {
  const { title, message, color, actions = [], profile, className = "", children } = props;
  return (
    <header className={`${styles.header} ${className}`} style={{ color }} data-actions={actions.length > 0}>
      <div className={styles.top}>
        <h1 className={styles.title}>
          <ShrinkingText lines={2} staysOnOneLine>
            {title}
          </ShrinkingText>
        </h1>
        {actions.map((action) => (
          <IconTapButton
            key={action.label}
            icon={action.icon}
            label={action.label}
            size={24}
            color={action.color}
            onTap={action.onTap}
          />
        ))}
        {profile && (
          <TapArea className={styles.profile} aria-label={translate("profile.open")} onTap={profile.onTap}>
            <InitialsAvatar text={profile.name} image={profile.image} radius={12} color="var(--text)" />
          </TapArea>
        )}
      </div>
      <p className={styles.message}>{message}</p>
      {children}
    </header>
  );
}
