/*
 * Draws the status of a series as a coloured chip that opens a picker when tapped. The chosen
 * status goes to storage through UpdateSeriesUseCase; nothing is set on the shown record here, so
 * the chip changes once its parent passes a newer one.
 */
import { SERIES_STATUSES, type SeriesModel } from "@/model/groups/SeriesModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { UpdateSeriesUseCase } from "@/storage/groups/seriesUseCases";
import { translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import { Icon } from "@/ui/icons/Icon";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import styles from "./SeriesStatus.module.css";
import { seriesStatusLabel, seriesStatusStyle } from "./seriesStatusStyle";

/** How far the publication of a series is, and the way to change it. */
export function SeriesStatusChip({ series }: { series: KeyedRecord<string, SeriesModel> }) {
  const { status } = series.value;
  // Everything but the icon is a CSS property, so the rest can serve as the inline style as it is.
  const { icon, ...look } = seriesStatusStyle(status);
  return (
    <TapArea className={styles.area} onTap={() => changeSeriesStatus(series)}>
      <span className={styles.chip} style={look}>
        <Icon icon={icon} size={12} />
        {seriesStatusLabel(status)}
      </span>
    </TapArea>
  );
}

async function changeSeriesStatus({ key, value }: KeyedRecord<string, SeriesModel>): Promise<void> {
  const status = await showListPickerSheet({
    title: translate("series.status.select"),
    options: SERIES_STATUSES.map((each) => ({
      value: each,
      title: seriesStatusLabel(each),
      icon: seriesStatusStyle(each).icon,
    })),
    selected: value.status,
  });
  // Closing the sheet gives no status, and picking the present one changes nothing; neither is
  // worth a write.
  if (!status || status === value.status) return;
  await tellIfFailing(() =>
    locate(UpdateSeriesUseCase).change(key, (series) => {
      // This `series` is the model that the use case hands over for the key, not the record that
      // the chip was drawn from.
      series.status = status;
    }),
  );
}
