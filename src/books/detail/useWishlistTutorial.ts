import { type RefObject, useEffect, useRef } from "react";
import { locate } from "@/platform/locator";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { translate } from "@/text/texts";
import { showCoachMark } from "@/ui/dialogs/showCoachMark";
import { topScreenName } from "@/ui/navigation/navigator";
import type { RouteHandle } from "@/ui/navigation/RouteStack";

const IS_NEEDED = "tutorial_need_to_show_wishlist_button";
/** By then the page has come to rest. */
const DELAY = 500;

/** Explains the heart, which the result is for, to readers who knew the app before it had one. Once. */
export function useWishlistTutorial(isShown: boolean): RefObject<HTMLDivElement | null> {
  const heart = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (!isShown) return;
    let hint: RouteHandle<boolean> | undefined;
    let isGone = false;
    const preferences = locate(PreferencesRepo);
    const timer = setTimeout(async () => {
      const isNeeded = await preferences.getBool(IS_NEEDED);
      if (!isNeeded || isGone || topScreenName() !== "book_detail") return;
      hint = showCoachMark({ target: heart.current!, text: translate("books.wishlist.addTutorial") });
      await preferences.setBool(IS_NEEDED, false);
    }, DELAY);
    return () => {
      isGone = true;
      clearTimeout(timer);
      hint?.close();
    };
  }, [isShown]);
  return heart;
}
