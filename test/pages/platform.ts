import { AppTab } from "@/platform/AppTab";
import { openPreferences } from "@/platform/preferences";

const parts = { tab: new AppTab(), openPreferences };

declare global {
  /** What tests reach from outside the page. */
  var testPage: typeof parts;
}

globalThis.testPage = parts;
