/*
 * Offers three repairs and a way to report a bug. The repairs share one path: repair runs the work
 * behind a loading display and restarts the app if it succeeded. Reporting a bug changes no stored
 * data here, so it bypasses that path.
 */
import { faBug, faFire, faHashtag, faImage } from "@fortawesome/free-solid-svg-icons";
import { locate } from "@/platform/locator";
import { restartApp } from "@/state/restartApp";
import { CacheExpiryUseCase } from "@/storage/books/CacheExpiryUseCase";
import { CalcStreakCachesUseCase } from "@/storage/books/CalcStreakCachesUseCase";
import { CoverImageCacheEvictUseCase } from "@/storage/books/CoverImageCacheEvictUseCase";
import { RebuildTagsUseCase } from "@/storage/names/rebuildNames";
import { translate } from "@/text/texts";
import { SettingsTile } from "@/ui/choices/SettingsTile";
import { showLoadingWhile } from "@/ui/dialogs/dialogs";
import { TitledSection } from "@/ui/headers/TitledSection";
import { reportBug } from "./reportBug";

/** Repairs that a reader can run without help. */
export function ProblemsSection() {
  // The tiles pass functions, not running promises, so work begins inside showLoadingWhile and its
  // failure is handled there.
  return (
    <TitledSection isCard title={translate("problems.title")}>
      <SettingsTile
        title={translate("problems.cache.clean.title")}
        subtitle={translate("problems.cache.clean.desc")}
        icon={faImage}
        onTap={() => repair(renewCovers)}
      />
      <SettingsTile
        title={translate("problems.tag.title")}
        subtitle={translate("problems.tag.desc")}
        icon={faHashtag}
        onTap={() => repair(() => locate(RebuildTagsUseCase).call({ notify: false }))}
      />
      <SettingsTile
        title={translate("problems.streak.title")}
        subtitle={translate("problems.streak.desc")}
        icon={faFire}
        onTap={() => repair(() => locate(CalcStreakCachesUseCase).call({ anyway: true }))}
      />
      <SettingsTile title={translate("problems.reportBugs.title")} icon={faBug} onTap={reportBug} />
    </TitledSection>
  );
}

async function renewCovers(): Promise<void> {
  // The two steps run one after the other. If evicting the images throws, the expiry is not
  // reached, and repair does not restart the app.
  await locate(CoverImageCacheEvictUseCase).call();
  await locate(CacheExpiryUseCase).call();
}

/** Every page is shown anew from what was repaired. */
async function repair(work: () => Promise<void>): Promise<void> {
  // A falsy result means the work did not finish, and the pages stay as they are.
  if (await showLoadingWhile(work)) restartApp();
}
