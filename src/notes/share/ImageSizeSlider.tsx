/*
 * Shows and changes the picture size of either notes or the calendar, whichever setting it is
 * given, in whole steps from 1 to 5.
 */
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { LabelledSlider } from "@/ui/fields/LabelledSlider";

/** How many times larger a shared picture is than the screen shows it. */
export function ImageSizeSlider({ setting }: { setting: "noteShareImageSize" | "calendarShareImageSize" }) {
  // The knob is held within the range: a stored 0 stands at 1 and a stored 7 at 5, without being
  // written back.
  const size = useSettings()[setting];
  return (
    <LabelledSlider
      title={translate("share.setting.imageSize", [size])}
      description={translate("share.setting.imageSizeDesc")}
      value={Math.min(Math.max(size, 1), 5)}
      min={1}
      max={5}
      step={1}
      onChange={(value) => locate(SettingsBloc).setUnsaved(setting, value)}
    />
  );
}
