import { locate } from "@/platform/locator";
import { AppEventBus } from "@/state/eventBuses";
import { SettingsBloc } from "@/state/SettingsBloc";
import { BookDayRepo } from "@/storage/books/BookDayRepo";
import { RewindRequestRepo } from "@/storage/RequestTimingRepo";
import { lookupText, translate } from "@/text/texts";
import { showConfirmDialog } from "@/ui/dialogs/dialogs";
import { routeStack } from "@/ui/navigation/RouteStack";
import { openRewind } from "./openRewind";
import styles from "./rewindOffer.module.css";
import { YearBadge } from "./YearBadge";

declare module "@/state/eventBuses" {
  interface AppEvents {
    /** The review of the year is ready, and the reader hasn't seen it. */
    rewindOffer: { year: number };
  }
}

const DECEMBER = 11;
const DAYS_UNTIL_NEXT = 7;

/** In December, reminds the reader of his year. Answers whether there is something to offer. */
export async function offerRewind(now = new Date()): Promise<boolean> {
  const year = now.getFullYear();
  if (now.getMonth() !== DECEMBER || locate(SettingsBloc).settings.checkedRewinds.includes(year))
    return false;
  if (!(await locate(RewindRequestRepo).isDue())) return false;
  if (!(await locate(BookDayRepo).doneYears()).includes(year)) return false;
  locate(AppEventBus).send({ type: "rewindOffer", year });
  return true;
}

export async function showRewindOffer(year: number): Promise<void> {
  // The reader is busy, perhaps with this very year: a later start asks again.
  const isSeen = locate(SettingsBloc).settings.checkedRewinds.includes(year);
  if (isSeen || routeStack.openRoutes.length > 1) return;
  await locate(RewindRequestRepo).postpone(DAYS_UNTIL_NEXT);
  const answer = await showConfirmDialog({
    children: (
      <div className={styles.offer}>
        <YearBadge year={year} />
        <p>{translate("rewind.checkThisYear")}</p>
      </div>
    ),
    confirmText: lookupText("continue"),
    dismissText: lookupText("maybeNextTime"),
  });
  if (answer === "ok") await openRewind(year);
}
