import { createRoot } from "react-dom/client";
import { AppTab } from "@/platform/AppTab";
import { locate } from "@/state/locator";
import { provideRestart } from "@/state/restartApp";
import { SettingsBloc } from "@/state/SettingsBloc";
import { ThemeBloc } from "@/state/ThemeBloc";
import { loadTexts } from "@/text/loadTexts";
import { MessagesView } from "@/ui/messages/MessagesView";
import { NavigatorView } from "@/ui/navigation/NavigatorView";
import { pushPage, registerScreens } from "@/ui/navigation/navigator";
import { applyTheme } from "@/ui/theme/applyTheme";
import "@/ui/theme/tokens.css";
import { registerServices } from "./registrations";
import { screens } from "./screens";

export async function startApp(): Promise<void> {
  registerScreens(screens);
  const tab = new AppTab();
  await registerServices(tab);
  provideRestart(async () => location.reload());
  await locate(SettingsBloc).load();
  await loadTexts(locate(SettingsBloc).settings.language);
  const themes = locate(ThemeBloc);
  themes.subscribe(() => applyTheme(themes.theme));
  applyTheme(themes.theme);
  pushPage("splash");
  createRoot(document.getElementById("root")!).render(
    <>
      <NavigatorView />
      <MessagesView />
    </>,
  );
}
