import { faMagnifyingGlass } from "@fortawesome/free-solid-svg-icons";
import { numberFormatWithFallback } from "@/text/numbers";
import { lookupText, translate, translateCount } from "@/text/texts";
import { PieChartCard } from "@/ui/charts/PieChartCard";
import { pushPage } from "@/ui/navigation/navigator";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { AssetIcon } from "@/ui/pictures/AssetIcon";
import { LoadFailedView } from "@/ui/placeholders/LoadFailedView";
import { StatValueBlockRow } from "@/ui/rows/StatValueBlockRow";
import { useViewModel } from "@/ui/useViewModel";
import { TagCards } from "./TagCards";
import { TagList } from "./TagList";
import styles from "./TagStatPage.module.css";
import { TagStatViewModel } from "./TagStatViewModel";

declare module "@/ui/navigation/screens" {
  interface Screens {
    tag_stat: object;
  }
}

/** How the reader uses tags, and all of them by the number of their books. */
export default function TagStatPage() {
  const [{ total, average, top }] = useViewModel(() => new TagStatViewModel());
  const [{ entries, status, turn }, tags] = useViewModel(() => new TagList());
  return (
    <AppScaffold
      title={translate("tagStat.title")}
      subtitle={total === 0 ? translate("tagStat.empty") : translate("tagStat.subtitle")}
      actions={[
        { icon: faMagnifyingGlass, label: lookupText("search"), onTap: () => void pushPage("tag_search") },
      ]}
      isWide
      gap={24}
    >
      {total === 0 ? (
        <AssetIcon className={styles.picture} path="images/undraw_void_-3-ggu.svg" size={270} />
      ) : (
        <>
          <StatValueBlockRow
            values={[
              {
                label: translate("tagStat.sumTags.label"),
                value: total === null ? "\u00a0" : translateCount("tags.count", total),
              },
              {
                label: translate("tagStat.avgTags.label"),
                value: total === null ? "\u00a0" : numberFormatWithFallback("0.0").format(average),
              },
            ]}
          />
          <PieChartCard title={translate("tagStat.top5.label")} parts={top} />
        </>
      )}
      <TagCards entries={entries} tags={tags} turn={turn} />
      {status === "failed" && <LoadFailedView onRetry={() => tags.reload()} />}
    </AppScaffold>
  );
}
