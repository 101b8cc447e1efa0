/*
 * Shows how far the start has come and, once it is over, leads the reader on to the next page. The
 * view model waits for `services`, runs the steps and reports text, progress, destination or
 * failure through its state, which is drawn here. A destination sets off the second effect, which
 * goes through sync, offer, guide and main page strictly in that order; a failure is thrown while
 * rendering instead.
 */
import { useEffect } from "react";
import { getAppVersion } from "@/platform/appVersion";
import { locate } from "@/platform/locator";
import { isInIPhoneTab } from "@/platform/webKit";
import { UserBloc } from "@/state/UserBloc";
import { resumeFirstSync } from "@/sync/first/openFirstSync";
import { AnimatedProgressBar } from "@/ui/motion/AnimatedProgressBar";
import { preloadScreens, pushPage, replaceAllPages } from "@/ui/navigation/navigator";
import { AppLogo } from "@/ui/pictures/AppLogo";
import { useViewModel } from "@/ui/useViewModel";
import { keepBooksForGood } from "../keepBooksForGood";
import styles from "./SplashPage.module.css";
import { SplashViewModel } from "./SplashViewModel";

declare module "@/ui/navigation/screens" {
  interface Screens {
    splash: { args: { services: Promise<void> } };
  }
}

/** Shown while the app gets ready. */
export function SplashPage({ services }: { services: Promise<void> }) {
  const [{ destination, progress, text, failure }, viewModel] = useViewModel(
    () => new SplashViewModel(services),
  );

  useEffect(() => {
    void preloadScreens(["main"]);
  }, []);

  useEffect(() => {
    if (!destination) return;
    const goOn = async () => {
      // `known` is settled by now, because the destination is set only after all steps; if loading
      // the user failed, it still holds two nulls. A truthy answer ends the way here, so neither
      // the guide nor the main page is opened from this effect.
      if (await resumeFirstSync(viewModel.known)) return;
      if (locate(UserBloc).isSignedIn) {
        const { offerReupload } = await import("@/sync/reupload/offerReupload");
        await offerReupload();
      }
      if (destination === "gotoHowToUse") {
        // `home_screen` is registered in a tab of an iPhone alone, so loading and pushing it both
        // ask first.
        if (isInIPhoneTab()) void preloadScreens(["home_screen"]);
        await pushPage("how_to_use");
        // Should the network be gone by now, a later start says it.
        if (isInIPhoneTab()) await pushPage("home_screen").catch(() => {});
      }
      void replaceAllPages("main");
      void keepBooksForGood();
    };
    void goOn();
  }, [destination, viewModel]);

  // The navigator says so, and lets the reader try again.
  if (failure) throw failure;
  return (
    <div className={styles.splash}>
      <p className={styles.version}>ver. {getAppVersion()}</p>
      <AppLogo size={200} />
      <div className={styles.progress}>
        <p className={styles.step} role="status">
          {text}
          <span className={styles.spinner} />
        </p>
        <AnimatedProgressBar
          value={progress / 100}
          duration={1000}
          curve="var(--ease)"
          color="var(--accent)"
          trackColor="color-mix(in srgb, var(--accent) 10%, transparent)"
          height={10}
          radius={0}
        />
      </div>
    </div>
  );
}
