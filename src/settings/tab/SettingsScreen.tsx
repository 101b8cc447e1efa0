/*
 * Builds the settings tab from top to bottom: the profile, the account card, backup, then cards
 * for the app itself, books, notes, data, repairs, dates and the rest. Rows mostly just open a
 * page by its name, and larger groups live in section components that read their own settings.
 * What appears depends on three sources: the operator's settings decide which outside links exist,
 * the user and sign-in state choose the account row, and the reader's settings fill the switch.
 * The screen keeps no state of its own.
 */
import { faBell } from "@fortawesome/free-regular-svg-icons";
import {
  faArrowsRotate,
  faCakeCandles,
  faCloudArrowUp,
  faFileContract,
  faFileExport,
  faFileImport,
  faFire,
  faLanguage,
  faLifeRing,
  faLock,
  faPalette,
  faRoute,
  faScaleBalanced,
  faShareNodes,
  faShieldHalved,
  faStar,
  faTrashCan,
  faTriangleExclamation,
  faUser,
} from "@fortawesome/free-solid-svg-icons";
import { openAccount } from "@/account/openAccount";
import { operatorSettings } from "@/cloud/operatorSettings";
import { getAppVersion } from "@/platform/appVersion";
import { openLink } from "@/platform/openLink";
import { shareText } from "@/platform/share";
import { CheckLock } from "@/state/CheckLock";
import { useSettings } from "@/state/useSettings";
import { useNeedsSignIn, useUser } from "@/state/useUser";
import { resumeFirstSync } from "@/sync/first/openFirstSync";
import { useSyncStanding } from "@/sync/status/useSyncStanding";
import { nativeLanguageName } from "@/text/languages";
import { engineOfTexts, translate } from "@/text/texts";
import { SettingsTile } from "@/ui/choices/SettingsTile";
import { SwitchTile } from "@/ui/choices/SwitchTile";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import { SettingsSection } from "@/ui/headers/SettingsSection";
import { TitledSection } from "@/ui/headers/TitledSection";
import { Icon } from "@/ui/icons/Icon";
import { lazyExtra } from "@/ui/lazyExtra";
import { showSnackMessage } from "@/ui/messages/showSnackMessage";
import { pushPage } from "@/ui/navigation/navigator";
import { storeSetting } from "@/ui/settings/storeSetting";
import { BookSettingsSection } from "./BookSettingsSection";
import { ContactSection } from "./ContactSection";
import { DateTimeSection } from "./DateTimeSection";
import { NoteSettingsSection } from "./NoteSettingsSection";
import { PageRow } from "./PageRow";
import { ProblemsSection } from "./ProblemsSection";
import { resetData } from "./resetData";
import styles from "./SettingsScreen.module.css";
import { WebPageRow } from "./WebPageRow";

// It brings the engine of the sync along.
const SyncingBadge = lazyExtra(async () => (await import("./SyncingBadge")).SyncingBadge);

/** The reader's own tab. A new page of settings gets a row here. */
export default function SettingsScreen() {
  // appLink and storePage can be missing. Each hides its own tile, and the card around them goes
  // when both are absent, so no empty card with a title is left.
  const { appLink, storePage, termsOfUse, privacyPolicy } = operatorSettings();
  // The switch shows on for "withNumber" alone, and any other value counts as off. Toggling writes
  // one of two words, not a boolean: on stores "withNumber", off stores "withoutNumber".
  const { deleteModalType } = useSettings();
  // Without a user the profile gets empty strings for name and image. The row for resetting data
  // is also tied to this: it is offered just while nobody is signed in.
  const user = useUser();
  // Together with user this picks exactly one account row. No user gives the plain sign-in row,
  // whatever this flag says; a user who must sign in again gets the warning row; any other user
  // gets the sync row. The three conditions exclude one another, so a change to one has to be
  // matched in the others.
  const needsSignIn = useNeedsSignIn();
  // Supplies the text of the sync row and decides its tap. If the first sync was put off, the tap
  // resumes it with the same user as before and after, as no change of account is involved.
  // Otherwise it opens the status page.
  const sync = useSyncStanding();
  return (
    <>
      <SettingsSection
        title={translate("myPage.title")}
        message={translate("myPage.subtitle")}
        profile={{ name: user?.name ?? "", image: user?.image ?? "", onTap: openAccount }}
      />
      <div className={styles.sections}>
        <TitledSection isCard title={translate("userInfo.account")}>
          {user && needsSignIn && (
            <PageRow
              title="signIn.again"
              subtitle={translate("signIn.againDesc")}
              icon={faTriangleExclamation}
              page="sign_in"
            />
          )}
          {user && !needsSignIn && (
            <SettingsTile
              title={translate(sync.text)}
              trailing={
                <span className={styles.sync}>
                  <Icon icon={faArrowsRotate} size={24} />
                  <SyncingBadge />
                </span>
              }
              onTap={sync.isPutOff ? () => resumeFirstSync({ before: user, after: user }) : openSyncStatus}
            />
          )}
          {!user && (
            <PageRow
              title="signIn.title"
              subtitle={translate("signIn.subtitle")}
              icon={faUser}
              page="sign_in"
            />
          )}
        </TitledSection>
        <div className={styles.backup}>
          <PageRow title="backup.title" icon={faCloudArrowUp} page="backup" />
        </div>
        {(appLink || storePage) && (
          <TitledSection isCard title={translate("itsTheBest")}>
            {appLink && (
              <SettingsTile
                title={translate("shareApp.title")}
                icon={faShareNodes}
                iconColor="var(--primary-light)"
                isSwinging
                onTap={() => shareApp(appLink)}
              />
            )}
            {storePage && (
              <SettingsTile title={translate("appReview")} icon={faStar} onTap={() => openLink(storePage)} />
            )}
          </TitledSection>
        )}
        <TitledSection isCard title={translate("themeSettings.title")}>
          <PageRow title="themeSettings.color.title" icon={faPalette} page="theme_color_setting" />
        </TitledSection>
        <ContactSection />
        <BookSettingsSection />
        <NoteSettingsSection />
        <TitledSection isCard title={translate("data")}>
          <PageRow title="import.title" icon={faFileImport} page="import_list" />
          <PageRow title="export.title" icon={faFileExport} page="export" />
          {!user && (
            <SettingsTile title={translate("resetData.button")} icon={faTrashCan} onTap={resetData} />
          )}
          <SwitchTile
            title={translate("dataDeleteWithRandomNumbers.title")}
            description={translate("dataDeleteWithRandomNumbers.subtitle")}
            value={deleteModalType === "withNumber"}
            onToggle={(isOn) => storeSetting("deleteModalType", isOn ? "withNumber" : "withoutNumber")}
          />
        </TitledSection>
        <ProblemsSection />
        <DateTimeSection />
        <TitledSection isCard title={translate("otherSettings")}>
          <PageRow title="lock.setting.title" icon={faLock} page="lock_setting" />
          <PageRow
            title="languageSettings.title"
            subtitle={nativeLanguageName(engineOfTexts.language)}
            icon={faLanguage}
            page="language_setting"
          />
          <PageRow
            title="notificationSettings.reminder.title"
            icon={faBell}
            page="reminder_notification_setting"
          />
          <PageRow title="streakSettings.title" icon={faFire} page="streak_setting" />
          <PageRow title="congrats.title" icon={faCakeCandles} page="congrats_setting" />
          <PageRow title="laboratory.title" icon={faLifeRing} page="laboratory" />
          <PageRow title="howToUse.title" icon={faRoute} page="how_to_use" />
          <WebPageRow
            title="termsOfUse"
            icon={faFileContract}
            page="web_view_terms-of-use"
            addresses={termsOfUse}
          />
          <WebPageRow
            title="privacyPolicy"
            icon={faShieldHalved}
            page="web_view_privacy"
            addresses={privacyPolicy}
          />
          <PageRow title="licences.title" icon={faScaleBalanced} page="licences" />
        </TitledSection>
        <p className={styles.version}>
          {translate("version")} {getAppVersion()}
        </p>
      </div>
    </>
  );
}

/**
 * Being a const, this is not usable until the module has run. The component above reads it while
 * rendering, which comes later.
 */
const openSyncStatus = () => pushPage("sync_status");

/**
 * Shares the app's link inside a translated message, and confirms it with a snack message when the
 * text was copied instead.
 */
async function shareApp(appLink: string): Promise<void> {
  const text = translate("shareApp.message", [appLink]);
  // The wrapper covers the whole exchange, so an error from sharing is told to the reader and does
  // not end as an unhandled rejection of the tap.
  await tellIfFailing(async () => {
    // The lock check is suspended for as long as sharing takes, as in writeToSupport for mail. The
    // result of shareText comes back through suspendWhile.
    const result = await CheckLock.instance.suspendWhile(() => shareText(text));
    // Other results need no word from here; a copy would otherwise go unnoticed, since nothing on
    // this screen changes.
    if (result === "copied") showSnackMessage(translate("shareApp.copied"));
  });
}
