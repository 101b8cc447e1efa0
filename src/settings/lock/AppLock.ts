import { isAppVisible, listenVisibility } from "@/platform/appVisibility";
import type { Unsubscribe } from "@/platform/EventStream";
import { locate } from "@/platform/locator";
import { CheckLock } from "@/state/CheckLock";
import { openPage } from "@/ui/navigation/navigator";
import type { RouteHandle } from "@/ui/navigation/RouteStack";
import "./AppLock.css";
import { LockKeys } from "./LockKeys";

/** Keeps what the reader wrote from other eyes. */
export class AppLock {
  /** From when the lock page is shown until the reader has proved himself. */
  private locked: Promise<void> | undefined;
  private page: RouteHandle<"unlocked"> | undefined;
  private stopFollowing: Unsubscribe | undefined;
  private isDisposed = false;

  constructor(private readonly keys = locate(LockKeys)) {}

  /**
   * Shows the lock page when a code is set, and answers whether it did, once the reader has passed it. The start waits
   * for this before the first page; from then on every return to the app asks, too.
   */
  async hasLockNumbers(): Promise<boolean> {
    this.stopFollowing ??= listenVisibility((isVisible) => (isVisible ? this.checkOnReturn() : this.leave()));
    if (!this.locked && !(await this.keys.hasCode())) return false;
    this.locked ??= this.showLockScreen();
    await this.locked;
    return true;
  }

  /** Resolves at once while no lock page is shown. */
  async passed(): Promise<void> {
    await this.locked;
  }

  /** The app starts anew, or has moved to another tab: its pages are gone. */
  dispose(): void {
    this.isDisposed = true;
    this.stopFollowing?.();
    this.page?.close();
    coverApp(false);
  }

  private async showLockScreen(): Promise<void> {
    let result: "unlocked" | undefined;
    while (result !== "unlocked") {
      // Whoever waits for the reader must not go on without him.
      if (this.isDisposed) await new Promise(() => {});
      this.page = openPage(
        "check_lock_number",
        { onUnlock: uncoverApp },
        { transition: "fade", keepOnTop: true },
      );
      result = await this.page.result.catch(() => undefined);
    }
    this.locked = undefined;
  }

  private async leave(): Promise<void> {
    CheckLock.instance.leave();
    if (await this.keys.hasCode()) coverApp(true);
  }

  private async checkOnReturn(): Promise<void> {
    if (!isAppCovered() || this.locked) return;
    if (CheckLock.instance.enabled) await this.hasLockNumbers();
    else coverApp(false);
  }
}

/** At once, so that not even one frame shows what lies below. */
function coverApp(isCovered: boolean): void {
  document.documentElement.toggleAttribute("data-locked", isCovered);
}

/** Before the lock page closes: what is hidden can't take the focus back. */
function uncoverApp(): void {
  // The reader may have left while his code was being checked. Then coming back decides.
  if (isAppVisible()) coverApp(false);
}

const isAppCovered = () => document.documentElement.hasAttribute("data-locked");
