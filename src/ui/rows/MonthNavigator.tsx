import { faChevronLeft, faChevronRight } from "@fortawesome/free-solid-svg-icons";
import { addDays } from "@/model/calendarDays";
import { localizedDateFormat } from "@/text/dates";
import { translate } from "@/text/texts";
import { IconTapButton } from "../buttons/IconTapButton";
import { TapArea } from "../buttons/TapArea";
import { pickMonth } from "../sheets/pickMonth";
import styles from "./MonthNavigator.module.css";

interface MonthNavigatorProps {
  /** Any date of the month that is shown. */
  month: Date;
  /** Has the first day of the new month. */
  onChange: (month: Date) => void;
  iconSize?: number;
  /** For another colour or size of the words. */
  className?: string;
}

/** The month that a page shows, with the ways to the month before and after, and to any other. */
export function MonthNavigator({ month, onChange, iconSize = 24, className = "" }: MonthNavigatorProps) {
  const move = (by: number) => onChange(new Date(month.getFullYear(), month.getMonth() + by));

  async function pick(): Promise<void> {
    const picked = await pickMonth({ month, first: addDays(month, -36_500), last: new Date() });
    if (picked) onChange(picked);
  }

  return (
    <div className={`${styles.row} ${className}`}>
      <TapArea className={styles.month} title={translate("months.choose")} onTap={pick}>
        <span aria-live="polite">{localizedDateFormat("yM")(month)}</span>
      </TapArea>
      <IconTapButton
        icon={faChevronLeft}
        label={translate("months.previous")}
        size={iconSize}
        padding={16}
        onTap={() => move(-1)}
      />
      <IconTapButton
        icon={faChevronRight}
        label={translate("months.next")}
        size={iconSize}
        padding={16}
        onTap={() => move(1)}
      />
    </div>
  );
}
