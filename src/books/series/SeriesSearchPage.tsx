/*
 * Shows the search among series by handing seriesKind to the search page that groups share.
 */
import { GroupSearchPage } from "../groups/GroupSearchPage";
import { seriesKind } from "./seriesKind";

declare module "@/ui/navigation/screens" {
  interface Screens {
    series_search: object;
  }
}

export default function SeriesSearchPage() {
  return <GroupSearchPage kind={seriesKind} />;
}
