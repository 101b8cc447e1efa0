/*
 * Maps the status of a series to an icon with colours and to a label, for the badge, the chip and
 * the status picker. A status is taken as plain text, so both functions also answer for one that
 * is not in the list: with a default look, and with the text itself as its label.
 */
import { faFlag } from "@fortawesome/free-regular-svg-icons";
import {
  faBookOpen,
  faCalendarDay,
  faMedal,
  faPause,
  type IconDefinition,
} from "@fortawesome/free-solid-svg-icons";
import { SERIES_STATUSES, type SeriesStatus } from "@/model/groups/SeriesModel";
import { translate } from "@/text/texts";

interface SeriesStatusStyle {
  icon: IconDefinition;
  /** Of the icon, and of the words beside it. */
  color: string;
  background: string;
  borderColor: string;
}

const ACCENT = "color-mix(in srgb, var(--primary) 70%, var(--card-bg))";
const QUIET = "color-mix(in srgb, var(--text) 15%, var(--card-bg))";
const BARE = "var(--card-bg)";
/**
 * Shared by the last three statuses, which have a filled background and no visible border.
 */
const OVER = { color: "var(--text)", background: QUIET, borderColor: "transparent" };

/**
 * Later properties win: "completed" spreads OVER first and then puts ACCENT in place of its
 * background. The other way round it would be as quiet as "dropped".
 */
const STYLES = new Map<string, SeriesStatusStyle>([
  ["upcoming", { icon: faCalendarDay, color: "var(--text-soft)", background: BARE, borderColor: QUIET }],
  ["ongoing", { icon: faBookOpen, color: "var(--primary-text)", background: BARE, borderColor: ACCENT }],
  ["hiatus", { icon: faPause, ...OVER }],
  ["completed", { icon: faMedal, ...OVER, background: ACCENT }],
  ["dropped", { icon: faFlag, ...OVER }],
]);

/** A text that is no status has a look of its own. */
export function seriesStatusStyle(status: string): SeriesStatusStyle {
  const unknown = { icon: faBookOpen, color: "var(--text)", background: ACCENT, borderColor: ACCENT };
  return STYLES.get(status) ?? unknown;
}

export function seriesStatusLabel(status: string): string {
  // Only a known status has a text key, so the check must come before the cast.
  return SERIES_STATUSES.includes(status as SeriesStatus)
    ? translate(`series.status.${status as SeriesStatus}`)
    : status;
}
