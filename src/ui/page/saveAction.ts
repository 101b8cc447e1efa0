import { faCheck } from "@fortawesome/free-solid-svg-icons";
import { lookupText } from "@/text/texts";
import type { ActionItem } from "./ActionButtons";

/** Keeps what the reader entered; the last of a page's actions. */
export function saveAction(onTap: () => void, label = lookupText("save")): ActionItem {
  return { icon: faCheck, label, showsLabel: true, onTap };
}
