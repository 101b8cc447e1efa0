import { useEffect, useRef } from "react";
import { locate } from "@/platform/locator";
import { TutorialEventBus } from "@/state/eventBuses";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { translate } from "@/text/texts";
import { scrollerOf } from "@/ui/layout/scroller";
import { cubicBezier } from "@/ui/motion/cubicBezier";
import { pushPage } from "@/ui/navigation/navigator";
import { animateScroll } from "@/ui/strips/animateScroll";
import { StatusTile } from "./StatusTile";

const SCROLL_TIME = 800;
const ease = cubicBezier(0.42, 0, 0.58, 1);
const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

/** The way to the wish list. It is pointed out once to readers who knew the app before it had one. */
export function WishlistTile() {
  const tile = useRef<HTMLDivElement>(null);
  useEffect(() => locate(TutorialEventBus).listen(() => pointOut(tile.current!)), []);
  return (
    <div ref={tile} style={{ blockSize: "100%" }}>
      <StatusTile shelf="wishlist" />
    </div>
  );
}

/** Whether the reader can tap it: another tab may be shown, or something lies over the page. */
const isInUse = (tile: HTMLElement) => tile.isConnected && !tile.closest("[data-hidden], [inert]");

/** Comes again at the next start when the reader was busy. */
async function pointOut(tile: HTMLElement): Promise<void> {
  if (!isInUse(tile)) return;
  await wait(500);
  const scroller = scrollerOf(tile) as HTMLElement;
  scroller.style.overflowY = "hidden";
  const room = scroller.clientHeight - tile.clientHeight;
  const top = tile.getBoundingClientRect().top - scroller.getBoundingClientRect().top;
  animateScroll(scroller, scroller.scrollTop + top - room / 5, SCROLL_TIME, ease, "scrollTop");
  await wait(SCROLL_TIME);
  scroller.style.overflowY = "";
  const { showCoachMark } = await import("@/ui/dialogs/showCoachMark");
  if (!isInUse(tile)) return;

  const hint = showCoachMark({ target: tile, text: translate("books.wishlist.useNewOne") });
  await locate(PreferencesRepo).setBool("tutorial_need_to_show_wishlist", false);
  if (await hint.result) void pushPage("wishlist");
}
