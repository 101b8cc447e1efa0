import { RemoteConfigService } from "@/cloud/RemoteConfigService";
import { appBuildNumber } from "@/platform/appVersion";
import { openNewestVersion } from "@/platform/offline";
import { lookupText, translate } from "@/text/texts";
import { showLoadingWhile, showMessageDialog } from "@/ui/dialogs/dialogs";

/** Whether this version is too old to go on with. */
export function isAppUpdateRequired(): boolean {
  return appBuildNumber() < RemoteConfigService.getInt("min_app_version");
}

/** Stays until the reader has the new version. */
export function askForAppUpdate(): void {
  showMessageDialog(translate("needToUpdateApp"), {
    buttonText: lookupText("goToStore"),
    dismissible: false,
    closeOnConfirm: false,
    onConfirm: () => showLoadingWhile(openNewestVersion),
  });
}
