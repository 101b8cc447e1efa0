import type { BookCalendarDay } from "@/model/stats/bookCalendar";
import { ImageSizeSlider } from "@/notes/share/ImageSizeSlider";
import type { ShareLook } from "@/notes/share/ShareCard";
import { ShareLogo } from "@/notes/share/ShareLogo";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { localizedDateFormat } from "@/text/dates";
import { translate } from "@/text/texts";
import { SwitchTileList } from "@/ui/choices/SwitchTile";
import { pushPage } from "@/ui/navigation/navigator";
import { ThemedArea } from "@/ui/theme/ThemedArea";
import { BookCalendarGrid } from "./BookCalendarGrid";
import styles from "./shareCalendar.module.css";

interface CalendarMonth {
  month: Date;
  days: readonly BookCalendarDay[];
}

/** Lets the reader make a picture of a month. */
export function shareCalendar(shown: CalendarMonth): void {
  void pushPage("share", {
    draw: (look) => <CalendarShareContent {...shown} look={look} />,
    settings: <CalendarShareSettings />,
    imageSize: ({ calendarShareImageSize }) => calendarShareImageSize,
  });
}

function CalendarShareContent({ month, days, look }: CalendarMonth & { look: ShareLook }) {
  const { theme, calendarShareShowLogo } = useSettings();
  const { isDark } = look.background;
  const grid = <BookCalendarGrid days={days} isInteractive={false} />;
  return (
    <div className={styles.content}>
      <div className={styles.header}>
        <span style={{ color: isDark ? "white" : "black" }}>{localizedDateFormat("yMMMM")(month)}</span>
        {calendarShareShowLogo && <ShareLogo size={40} isDark={isDark} opacity={0.3} />}
      </div>
      <div className={styles.grid}>{theme ? <ThemedArea theme={theme}>{grid}</ThemedArea> : grid}</div>
    </div>
  );
}

/** What a shared month shows beside its days. */
function CalendarShareSettings() {
  const { calendarShareShowLogo } = useSettings();
  return (
    <>
      <ImageSizeSlider setting="calendarShareImageSize" />
      <SwitchTileList
        entries={[
          {
            title: translate("share.setting.showLogo.title"),
            description: translate("share.setting.showLogo.desc"),
            value: calendarShareShowLogo,
            onToggle: (isOn: boolean) => locate(SettingsBloc).setUnsaved("calendarShareShowLogo", isOn),
          },
        ]}
      />
    </>
  );
}
