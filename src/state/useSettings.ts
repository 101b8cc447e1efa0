import { useSyncExternalStore } from "react";
import type { SettingsModel } from "@/model/settings/SettingsModel";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "./SettingsBloc";

/** The shared settings record. The component is drawn again whenever the record changes. */
export function useSettings(): SettingsModel {
  const bloc = locate(SettingsBloc);
  useSyncExternalStore(bloc.subscribe, bloc.getVersion);
  return bloc.settings;
}
