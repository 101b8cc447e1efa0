/*
 * Opens the celebration from a tap with fixed texts, and a plain string where a caller may pass
 * any content.
 */
import { TapArea } from "../buttons/TapArea";
import type { Demos } from "../demo";
import { showCongratsDialog } from "./CongratsDialog";

const texts = { title: "Congratulations!", message: "That was the last page." };

export const demos: Demos = {
  CongratsDialog: () => (
    <TapArea
      style={{ padding: 12, borderRadius: 8, background: "var(--card-bg)" }}
      onTap={() => showCongratsDialog({ ...texts, children: "Twelve books this year" })}
    >
      Celebrate
    </TapArea>
  ),
};
