import { openRewind } from "@/stats/review/openRewind";
import type { RewindYearItem } from "@/stats/review/RewindYearsViewModel";
import { YearBadge } from "@/stats/review/YearBadge";
import { translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { HomeSectionHeader } from "./HomeSectionHeader";
import styles from "./RewindCard.module.css";

/** The years that the reader can look back on. */
export function RewindCard({ years }: { years: readonly RewindYearItem[] }) {
  return (
    <section>
      <HomeSectionHeader title={translate("rewind.title")} />
      <ul className={styles.strip}>
        {years.map((item) => (
          <li key={item.year}>
            <RewindYearTile {...item} />
          </li>
        ))}
      </ul>
    </section>
  );
}

function RewindYearTile({ year, available, seen }: RewindYearItem) {
  if (!available) {
    return (
      <span className={styles.year} data-look="coming" title={translate("rewind.notYet", [String(year)])}>
        <span className={styles.disc}>{year}</span>
      </span>
    );
  }
  return (
    <TapArea className={styles.year} data-look={seen ? "seen" : "new"} onTap={() => void openRewind(year)}>
      <span className={styles.disc}>
        <YearBadge year={year} />
      </span>
    </TapArea>
  );
}
