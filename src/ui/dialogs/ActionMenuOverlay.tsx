import { faXmark, type IconDefinition } from "@fortawesome/free-solid-svg-icons";
import type { CSSProperties, ReactNode } from "react";
import { lookupText } from "@/text/texts";
import { IconTapButton } from "../buttons/IconTapButton";
import { useOverlay } from "../navigation/useRoute";
import styles from "./ActionMenuOverlay.module.css";

interface MenuAction {
  icon: IconDefinition;
  /** What it does, for a screen reader. */
  label: string;
  onTap: () => void;
}

interface ActionMenuOverlayProps {
  children: ReactNode;
  /** How dark the page below is, from 0 to 1. */
  dim?: number;
  showsClose: boolean;
  /** Stand beside the close button, the last one next to it. */
  actions?: readonly MenuAction[];
  showsActions?: boolean;
  /** Goes back when not given. */
  onClose?: () => void;
}

const STEP = 64;

/** A celebration or a game over the whole screen, with its buttons in the top corner. Open it with `place: "fill"`. */
export function ActionMenuOverlay(props: ActionMenuOverlayProps) {
  const { children, dim = 0, showsClose, actions = [], showsActions = false } = props;
  const overlay = useOverlay();
  const close = { icon: faXmark, label: lookupText("close"), onTap: props.onClose ?? overlay.goBack };
  return (
    <div className={styles.overlay} data-covers-page>
      <div className={styles.dim} style={{ opacity: dim }} />
      {children}
      {[...actions, close].map(({ icon, label, onTap }, index) => {
        const isShown = index === actions.length ? showsClose : showsActions;
        const places = actions.length - index;
        return (
          <div
            key={label}
            className={styles.button}
            style={
              { "--from-corner": `${places * STEP}px`, "--time": `${800 + places * 100}ms` } as CSSProperties
            }
            inert={!isShown}
          >
            <IconTapButton
              icon={icon}
              label={label}
              color="white"
              background="rgb(0 0 0 / 30%)"
              padding={16}
              onTap={onTap}
            />
          </div>
        );
      })}
    </div>
  );
}
