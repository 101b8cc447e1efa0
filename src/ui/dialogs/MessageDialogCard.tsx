/*
 * Lays out a notice or question: icon, title, messages and further content, then the main button
 * and, if wanted, a quiet second answer. The card takes its dialog's handle from `useOverlay`, so
 * it must be rendered inside an overlay. The second answer closes the dialog here, while the main
 * button leaves that to its caller.
 */
import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import type { ReactNode } from "react";
import { TapArea } from "../buttons/TapArea";
import { Icon } from "../icons/Icon";
import type { RouteHandle } from "../navigation/RouteStack";
import { useOverlay } from "../navigation/useRoute";
import type { DialogResult } from "./dialogs";
import styles from "./MessageDialogCard.module.css";

export interface MessageDialogCardProps {
  icon?: IconDefinition;
  title?: string;
  message?: string;
  /**
   * Left to the style sheet when not given.
   */
  messageAlign?: "start" | "center";
  secondMessage?: string;
  /** Shown after the messages: a field, a list, a check box. */
  children?: ReactNode;
  buttonText: string;
  /**
   * Gets the handle because the card doesn't close itself; a caller that never closes it keeps the
   * dialog open.
   */
  onButtonTap: (dialog: RouteHandle<DialogResult>) => void;
  /** A second, quiet answer below the card; it closes the dialog as "canceled". */
  dismissText?: string;
}

/** The card of the app's notices and questions. */
export function MessageDialogCard(props: MessageDialogCardProps) {
  const { icon, title, message, messageAlign, secondMessage, children, buttonText, dismissText } = props;
  // `titleId` goes to the heading, or to the text when there is no title, so the id is on the page
  // either way.
  const dialog = useOverlay<DialogResult>();
  return (
    <div className={styles.dialog}>
      <div className={styles.card}>
        {icon && (
          <div className={styles.icon}>
            <Icon icon={icon} size={24} />
          </div>
        )}
        {title && (
          <h2 id={dialog.titleId} className={styles.title}>
            {title}
          </h2>
        )}
        <div
          id={title ? dialog.textId : dialog.titleId}
          className={styles.text}
          style={{ textAlign: messageAlign }}
        >
          {message && <p>{message}</p>}
          {secondMessage && <p className={styles.second}>{secondMessage}</p>}
          {children}
        </div>
        <TapArea
          className={styles.button}
          markColor="var(--on-primary)"
          // The safer answer has the focus.
          autoFocus={!dismissText}
          onTap={() => props.onButtonTap(dialog)}
        >
          {buttonText}
        </TapArea>
      </div>
      {dismissText && (
        <TapArea className={styles.dismiss} autoFocus onTap={() => dialog.close("canceled")}>
          {dismissText}
        </TapArea>
      )}
    </div>
  );
}
