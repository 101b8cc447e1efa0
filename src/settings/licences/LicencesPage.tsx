import { useEffect, useState } from "react";
import { logError } from "@/platform/log";
import { translate } from "@/text/texts";
import { SmallSpinner } from "@/ui/loading/spinners";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { LoadFailedView } from "@/ui/placeholders/LoadFailedView";
import styles from "./LicencesPage.module.css";

declare module "@/ui/navigation/screens" {
  interface Screens {
    licences: object;
  }
}

type Notices = typeof import("virtual:licences")["default"];

/** Whose work is in the app, and under which terms. */
export default function LicencesPage() {
  const [notices, setNotices] = useState<Notices | "failed">();
  const load = () => {
    setNotices(undefined);
    // Without a network it may not be there: it isn't kept from the start.
    import("virtual:licences").then(
      (module) => setNotices(module.default),
      (error) => {
        logError("The licences can't be loaded", error);
        setNotices("failed");
      },
    );
  };
  useEffect(load, []);
  return (
    <AppScaffold title={translate("licences.title")} subtitle={translate("licences.subtitle")}>
      {!notices && <SmallSpinner />}
      {notices === "failed" && <LoadFailedView onRetry={load} />}
      {Array.isArray(notices) &&
        notices.map(({ names, text }) => (
          <details key={names[0]} className={styles.notice}>
            <summary>{names.join(", ")}</summary>
            <pre dir="ltr" lang="en">
              {text}
            </pre>
          </details>
        ))}
    </AppScaffold>
  );
}
