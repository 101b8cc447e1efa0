/*
 * Steps through the rows of a yearly review, one full-screen card at a time. The view model keeps
 * a position and a turn number; the page looks up the row at that position and draws it. The turn
 * is the key of both the card and the progress bar, so they mount afresh whenever a card begins,
 * even the same one again. Patterns are keyed by kind instead, so the one painted ahead stays
 * mounted when its card comes up.
 */
import { faXmark } from "@fortawesome/free-solid-svg-icons";
import type { YearlyStatRow } from "@/model/stats/yearReview";
import { lookupText, translate } from "@/text/texts";
import { IconTapButton } from "@/ui/buttons/IconTapButton";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { usePage } from "@/ui/navigation/useRoute";
import { useViewModel } from "@/ui/useViewModel";
import { ReviewCard, ReviewPattern } from "./ReviewCard";
import styles from "./RewindPage.module.css";
import { RewindViewModel } from "./RewindViewModel";

declare module "@/ui/navigation/screens" {
  interface Screens {
    rewind: { args: { year: number; rows: readonly YearlyStatRow[] } };
  }
}

/** A year in review: one figure after the other, each filling the screen. */
export default function RewindPage({ year, rows }: ScreenArgs<"rewind">) {
  const page = usePage();
  // The view model gets the number of rows, not the rows themselves. With 3 rows, going on from
  // index 2 calls the callback, which closes the page.
  const [{ index, turn }, rewind] = useViewModel(
    () => new RewindViewModel(year, rows.length, () => page.close()),
  );
  // Undefined when there are no rows, as the index starts at 0; the card is then left out.
  const row = rows[index];
  return (
    <div className={styles.page}>
      <h1 id={page.titleId} className={styles.spoken}>
        {`${translate("rewind.title")} ${year}`}
      </h1>
      {/* The pattern of the next card is painted while this one is shown. */}
      {rows.slice(index, index + 2).map((each, place) => (
        <div key={each.kind} className={styles.pattern} data-shown={place === 0}>
          <ReviewPattern row={each} />
        </div>
      ))}
      {row && <ReviewCard key={turn} row={row} />}
      <div key={`bar ${turn}`} className={styles.progress} aria-hidden="true">
        {rows.map(({ kind }, place) => (
          <span
            key={kind}
            data-state={place < index ? "completed" : place === index ? "animating" : "inactive"}
          />
        ))}
      </div>
      <button
        type="button"
        className={styles.back}
        aria-label={translate("rewind.previous")}
        onClick={() => rewind.showPreviousCard()}
      />
      <button
        type="button"
        className={styles.forward}
        aria-label={translate("rewind.next")}
        onClick={() => rewind.showNextCard()}
      />
      <div className={styles.close}>
        <IconTapButton
          icon={faXmark}
          label={lookupText("close")}
          color="white"
          background="rgb(0 0 0 / 40%)"
          padding={8}
          onTap={() => page.close()}
        />
      </div>
    </div>
  );
}
