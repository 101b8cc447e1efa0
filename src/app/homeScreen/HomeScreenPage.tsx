import { faSquarePlus } from "@fortawesome/free-regular-svg-icons";
import { faArrowUpFromBracket, faBookOpen, faFileExport } from "@fortawesome/free-solid-svg-icons";
import { useEffect, useState } from "react";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { saveFile } from "@/platform/share";
import { UserBloc } from "@/state/UserBloc";
import { BookRepo } from "@/storage/books/BookRepo";
import { ZipDataFolderUseCase } from "@/storage/copies/ZipDataFolderUseCase";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { lookupText, translate } from "@/text/texts";
import { FilledButton } from "@/ui/buttons/FilledButton";
import { UnderlinedTextButton } from "@/ui/buttons/UnderlinedTextButton";
import { showLoadingWhile } from "@/ui/dialogs/dialogs";
import { Icon } from "@/ui/icons/Icon";
import { useBackGuard, usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import styles from "./HomeScreenPage.module.css";

declare module "@/state/eventBuses" {
  interface AppEvents {
    /** The reader's books are in a tab alone. */
    homeScreenOffer: object;
  }
}

declare module "@/ui/navigation/screens" {
  interface Screens {
    /** Only in a tab of an iPhone. */
    home_screen: object;
  }
}

const PAUSE_MS = 3 * 24 * 60 * 60 * 1000;

/** Why the app belongs on an iPhone's home screen, and the way there. Books in the tab have to be taken along. */
export default function HomeScreenPage() {
  const page = usePage<"home_screen">();
  const [hasBooks, setHasBooks] = useState(false);
  useEffect(() => {
    // An account brings them by itself.
    if (locate(UserBloc).isSignedIn) return;
    void locate(BookRepo)
      .count()
      .then((count) => setHasBooks(count > 0));
  }, []);
  // Only now: the browser may well end the tab while the reader follows the steps.
  useBackGuard(() => {
    // Who had nothing to lose yet hears of it once more.
    locate(PreferencesRepo)
      .setInt("home_screen_offer_ts", hasBooks ? Number.MAX_SAFE_INTEGER : Date.now() + PAUSE_MS)
      .catch((error) => logError("The way to the home screen will be shown again", error));
    return true;
  });

  return (
    <AppScaffold title={translate("homeScreen.title")} subtitle={translate("homeScreen.reason")}>
      <ol className={styles.steps}>
        {hasBooks && (
          <li>
            <Icon icon={faFileExport} size={24} />
            {translate("homeScreen.takeAlong")}
            <FilledButton label={translate("backup.toFile")} onTap={saveBackup} />
          </li>
        )}
        <li>
          <Icon icon={faArrowUpFromBracket} size={24} />
          {translate("homeScreen.share")}
        </li>
        <li>
          <Icon icon={faSquarePlus} size={24} />
          {translate("homeScreen.add")}
        </li>
        <li>
          <Icon icon={faBookOpen} size={24} />
          {hasBooks
            ? translate("homeScreen.import", [
                translate("import.title"),
                translate("import.from.verolind.title"),
              ])
            : translate("homeScreen.open")}
        </li>
      </ol>
      <UnderlinedTextButton className={styles.later} onTap={page.goBack}>
        {lookupText("maybeNextTime")}
      </UnderlinedTextButton>
    </AppScaffold>
  );
}

/** Among the downloads, where the app on the home screen finds it. */
async function saveBackup(): Promise<void> {
  await showLoadingWhile(async (tellShare) =>
    saveFile(await locate(ZipDataFolderUseCase).call("Verolind.verolind", { tellShare })),
  );
}
