import { type ComponentProps, useEffect } from "react";
import { listenVisibility } from "@/platform/appVisibility";
import { usePage } from "../navigation/useRoute";
import { AppScaffold } from "../page/AppScaffold";
import { updateSettingFromScreen } from "./updateSettingFromScreen";

/**
 * The frame of a page of settings. Its rows read `useSettings()` and change it by `SettingsBloc.change`; the frame
 * stores the changes once the page is closed, and when the reader leaves the app with the page open.
 */
export function SettingsPage(props: ComponentProps<typeof AppScaffold>) {
  const page = usePage();
  useEffect(() => {
    const store = () => void updateSettingFromScreen();
    // Also when the page broke in the end.
    page.result.then(store, store);
    return listenVisibility((isVisible) => {
      if (!isVisible) store();
    });
  }, [page]);
  return <AppScaffold {...props} />;
}
