import { isSameValue } from "@/model/isSameValue";
import type { Unsubscribe } from "@/platform/EventStream";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "./SettingsBloc";

/** Tells when the stored settings have changed what `queryOf` makes of them, such as the order of a list. */
export function followSettings<Q>(queryOf: () => Q, onChange: (now: Q, before: Q) => void): Unsubscribe {
  let asked = queryOf();
  return locate(SettingsBloc).stream.listen(() => {
    const before = asked;
    asked = queryOf();
    if (!isSameValue(asked, before)) onChange(asked, before);
  });
}
