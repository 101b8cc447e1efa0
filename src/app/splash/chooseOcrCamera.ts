import type { OcrCameraType } from "@/model/settings/settingsOptions";
import { locate } from "@/platform/locator";
import { currentAppLanguage } from "@/state/appLanguage";
import { SettingsBloc } from "@/state/SettingsBloc";
import { deviceLocale } from "@/text/deviceLanguage";

/** Chooses once with which camera pages of a book are photographed. */
export async function chooseOcrCamera(): Promise<void> {
  const bloc = locate(SettingsBloc);
  if (bloc.settings.ocrCameraType) return;
  bloc.settings.ocrCameraType = defaultOcrCameraType(
    new Intl.Locale(deviceLocale()).region,
    currentAppLanguage(),
  );
  await bloc.update();
}

/** The phone's own camera can't be silenced in Japan and Korea, and many read in libraries. */
export function defaultOcrCameraType(country: string | undefined, language: string): OcrCameraType {
  const isSilent = ["ko", "ja"].includes(language) || ["KR", "JP"].includes(country ?? "");
  return isSilent ? "silentCamera" : "defaultCamera";
}
