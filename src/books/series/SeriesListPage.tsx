/*
 * Shows the list of all series by handing seriesKind to the list page that groups share.
 */
import { GroupListPage } from "../groups/GroupListPage";
import { seriesKind } from "./seriesKind";

declare module "@/ui/navigation/screens" {
  interface Screens {
    series_list: object;
  }
}

export default function SeriesListPage() {
  return <GroupListPage kind={seriesKind} />;
}
