import type { UiEvent } from "@/state/eventBuses";
import { showMessageDialog } from "@/ui/dialogs/dialogs";
import { showSnackMessage } from "@/ui/messages/showSnackMessage";

/** Does what a state holder asks the screen for. */
export function showUiEvent({ type, text }: UiEvent): void {
  if (type === "message") showMessageDialog(text);
  else showSnackMessage(text);
}
