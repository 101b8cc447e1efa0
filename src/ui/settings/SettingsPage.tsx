import { type ComponentProps, useEffect } from "react";
import { listenVisibility } from "@/platform/appVisibility";
import { locate } from "@/platform/locator";
import { Debouncer } from "@/state/Debouncer";
import { SettingsBloc } from "@/state/SettingsBloc";
import { usePage } from "../navigation/useRoute";
import { AppScaffold } from "../page/AppScaffold";
import { updateSettingFromScreen } from "./updateSettingFromScreen";

const REST_MS = 1000;

/**
 * The frame of a page of settings. Its rows read `useSettings()` and change it by `SettingsBloc.change`; the frame
 * stores the changes once the reader rests for a moment, and at the latest when the page is closed or the app is left.
 */
export function SettingsPage(props: ComponentProps<typeof AppScaffold>) {
  const page = usePage();
  useEffect(() => {
    const store = () => void updateSettingFromScreen();
    // Also when the page broke in the end.
    page.result.then(store, store);
    const rest = new Debouncer<void>(REST_MS, store);
    const releases = [
      locate(SettingsBloc).subscribe(() => rest.trigger()),
      listenVisibility((isVisible) => !isVisible && store()),
      () => rest.cancel(),
    ];
    return () => {
      for (const release of releases) release();
    };
  }, [page]);
  return <AppScaffold {...props} />;
}
