/*
 * Chooses between the app and a page saying that it is open elsewhere, by the state of this tab.
 */
import { useSyncExternalStore } from "react";
import { I18nProvider } from "react-aria-components/I18nProvider";
import type { AppTab } from "@/platform/AppTab";
import { formattingLocale } from "@/text/formattingLocale";
import { MessagesView } from "@/ui/messages/MessagesView";
import { NavigatorView } from "@/ui/navigation/NavigatorView";
import { useLanguage } from "@/ui/useLanguage";
import { OpenElsewherePage } from "./OpenElsewherePage";

export function AppRoot({ tab }: { tab: AppTab }) {
  // React calls both functions without their object, so they must not rely on "this".
  const state = useSyncExternalStore(tab.subscribe, tab.getState);
  useLanguage();
  // In these three states the navigator isn't mounted at all; taking over brings it back once the
  // state changes.
  const isElsewhere = state === "elsewhere" || state === "unanswered" || state === "taken over";
  return (
    <I18nProvider locale={formattingLocale()}>
      {isElsewhere ? (
        <OpenElsewherePage isUnanswered={state === "unanswered"} onTakeOver={() => tab.takeOver()} />
      ) : (
        <>
          <NavigatorView />
          <MessagesView />
        </>
      )}
    </I18nProvider>
  );
}
