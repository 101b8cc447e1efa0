import { type ComponentProps, useEffect } from "react";
import { listenVisibility } from "@/platform/appVisibility";
import { locate } from "@/platform/locator";
import { Debouncer } from "@/state/Debouncer";
import { SettingsBloc } from "@/state/SettingsBloc";
import { usePage } from "../navigation/useRoute";
import { AppScaffold } from "../page/AppScaffold";
import { updateSettingFromScreen } from "./updateSettingFromScreen";

const REST_MS = 1000;

interface SettingsPageProps extends ComponentProps<typeof AppScaffold> {
  /** False where the app must not change before the reader has left the page. */
  storesAtRest?: boolean;
}

/**
 * The frame of a page of settings. Its rows read `useSettings()` and change it by `SettingsBloc.change`; the frame
 * stores the changes once the reader rests for a moment, and at the latest when the page is closed or the app is left.
 */
export function SettingsPage({ storesAtRest = true, ...props }: SettingsPageProps) {
  const page = usePage();
  useEffect(() => {
    const store = () => void updateSettingFromScreen();
    // Also when the page broke in the end.
    page.result.then(store, store);
    const rest = new Debouncer<void>(REST_MS, store);
    const releases = [
      locate(SettingsBloc).subscribe(() => storesAtRest && rest.trigger()),
      listenVisibility((isVisible) => !isVisible && store()),
      () => rest.cancel(),
    ];
    return () => {
      for (const release of releases) release();
    };
  }, [page, storesAtRest]);
  return <AppScaffold {...props} />;
}
