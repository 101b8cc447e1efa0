import { translate } from "@/text/texts";
import { showCoachMark } from "@/ui/dialogs/showCoachMark";

/** Points out where a purchase is entered. Answers whether the reader goes on without one. */
export async function guideToPurchase(scroller: HTMLElement): Promise<boolean> {
  const button = scroller.querySelector<HTMLElement>('[data-field="purchases"] button');
  if (!button) return true;
  button.scrollIntoView({ block: "center" });
  const isWanted = await showCoachMark({ target: button, text: translate("books.purchases.guide") }).result;
  if (isWanted) button.click();
  return isWanted === false;
}
