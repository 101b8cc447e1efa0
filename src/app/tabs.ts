import { faLightbulb, faUser } from "@fortawesome/free-regular-svg-icons";
import { faBookOpen, faMedal, type IconDefinition } from "@fortawesome/free-solid-svg-icons";
import type { ComponentType } from "react";
import type { TextKey } from "@/text/textKeys";

export interface MainTab {
  /** Stays the same when a tab before it is not there yet: 0 home, 1 memorize, 2 achievement, 3 user. */
  index: number;
  screenName: string;
  labelKey: TextKey;
  icon: IconDefinition;
  /** Diameter of the coloured circle at the top, as a multiple of the screen's longer side. */
  circleSize: number;
  /** On wide screens it is not the usual column, but as wide as the window. */
  fillsWindow?: boolean;
  /** The main page scrolls it, and leaves room for the bar below it. */
  load: () => Promise<{ default: ComponentType }>;
}

/** In the order of the bar. */
export const tabs: readonly MainTab[] = [
  {
    index: 0,
    screenName: "home",
    labelKey: "main.home",
    icon: faBookOpen,
    circleSize: 1,
    load: () => import("./home/HomeScreen"),
  },
  {
    index: 1,
    screenName: "memorize",
    labelKey: "main.memorize",
    icon: faLightbulb,
    circleSize: 1.2,
    fillsWindow: true,
    load: () => import("@/notes/lists/NotesScreen"),
  },
  {
    index: 2,
    screenName: "achievement",
    labelKey: "main.achievement",
    icon: faMedal,
    circleSize: 1.15,
    load: () => import("@/books/shelf/ShelfScreen"),
  },
  {
    index: 3,
    screenName: "user",
    labelKey: "main.user",
    icon: faUser,
    circleSize: 1.2,
    load: () => import("@/settings/tab/SettingsScreen"),
  },
];
