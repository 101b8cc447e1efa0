import type { ScreenTable } from "@/ui/navigation/screens";
import { SplashPage } from "./splash/SplashPage";

/** The page of each screen. All but the first are loaded when they are opened, or when the app has time. */
export const screens: ScreenTable = {
  splash: async () => ({ default: SplashPage }),
  how_to_use: () => import("./howToUse/HowToUseScreen"),
  main: () => import("./main/MainPage"),
};
