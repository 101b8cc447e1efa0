import { faXmark } from "@fortawesome/free-solid-svg-icons";
import type { ReactNode } from "react";
import { translate } from "@/text/texts";
import { IconTapButton } from "./IconTapButton";

/** A row of tools that begins with the way out of it. */
export function CloseButtonRow({ onClose, children }: { onClose: () => void; children: ReactNode }) {
  return (
    <div style={{ display: "flex", alignItems: "center", gap: 8 }}>
      <IconTapButton icon={faXmark} label={translate("navigation.close")} onTap={onClose} />
      {children}
    </div>
  );
}
