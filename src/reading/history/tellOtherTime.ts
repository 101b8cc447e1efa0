import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { formatUserDate, timePattern } from "@/text/dates";
import { translate } from "@/text/texts";
import { showSnackMessage } from "@/ui/messages/showSnackMessage";

/** Says which time something has now, when the order of its reading did not allow the wanted one. */
export function tellOtherTime(time: Date | number, wanted: Date): void {
  // Seconds are shown nowhere.
  if (Math.abs(Number(time) - wanted.getTime()) < 60_000) return;
  const { dateFormat, timeFormat24 } = locate(SettingsBloc).settings;
  const text = formatUserDate(time, `${dateFormat} ${timePattern(timeFormat24)}`);
  showSnackMessage(translate("books.timeline.keptInOrder", [text]));
}
