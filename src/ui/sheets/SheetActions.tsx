import type { ComponentProps } from "react";
import { useOverlay } from "../navigation/useRoute";
import { SheetTopAction } from "./SheetTopAction";

export type SheetAction = Pick<ComponentProps<typeof SheetTopAction>, "label" | "icon" | "onTap">;

/** What can be done in place of what the sheet is for: each closes the sheet first. */
export function SheetActions({ actions }: { actions: readonly SheetAction[] }) {
  const sheet = useOverlay();
  return actions.map(({ label, icon, onTap }) => (
    <SheetTopAction
      key={label}
      label={label}
      icon={icon}
      onTap={() => {
        sheet.close();
        onTap();
      }}
    />
  ));
}
