import type { ScreenTable } from "@/ui/navigation/screens";
import { SplashPage } from "./splash/SplashPage";

/** The page of each screen. All but the first are loaded when they are opened, or when the app has time. */
export const screens: ScreenTable = {
  splash: async () => ({ default: SplashPage }),
  main: () => import("./main/MainPage"),
};
