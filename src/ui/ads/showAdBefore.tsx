/*
 * Puts an advertisement between a reader's wish and its fulfilment when AdConditions agrees. The
 * picture is loaded behind a loading dialog, then shown in an overlay, and the follow-up waits
 * until that is closed. An error on the way is logged and the follow-up comes next; afterwards the
 * action is reported to AdConditions.
 */
import type { operatorSettings } from "@/cloud/operatorSettings";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { openLink } from "@/platform/openLink";
import { TimeoutError, withTimeout } from "@/platform/withTimeout";
import { lookupText, translate } from "@/text/texts";
import { FilledButton } from "../buttons/FilledButton";
import { TapArea } from "../buttons/TapArea";
import { showLoadingDialog } from "../dialogs/dialogs";
import { openOverlay } from "../dialogs/openOverlay";
import { useOverlay } from "../navigation/useRoute";
import { loadPicture } from "../pictures/loadPicture";
import { AdConditions } from "./AdConditions";
import styles from "./showAdBefore.module.css";

/**
 * Taken from what operatorSettings returns, so the two can't drift apart; the type import loads
 * nothing at run time.
 */
export type Ad = ReturnType<typeof operatorSettings>["advertisement"];

/** Now and then shows an advertisement first. */
export async function showAdBefore(followUp: () => unknown, ad: Ad): Promise<void> {
  const conditions = locate(AdConditions);
  // Whatever befalls the advertisement, the reader gets where he wants to.
  try {
    if (await conditions.meetAll()) await showAd(ad, conditions);
  } catch (error) {
    logError("hv_ad::onAdFailedToLoad() error =", error);
    // Only a timeout starts a wait. After another failure the count stays below 1, so the next
    // action may try again.
    if (error instanceof TimeoutError) await conditions.recordTimeout();
  }
  // A promise from followUp is not awaited. After an advertisement that was open for 20 seconds,
  // this same action doesn't lower the new count when the interval is 90.
  void followUp();
  await conditions.afterFollowUp();
}

async function showAd({ picture, link }: Ad, conditions: AdConditions) {
  const loading = showLoadingDialog();
  let url: string;
  try {
    url = await withTimeout(loadPicture(picture));
  } finally {
    // Closes on failure too, or the dialog would stay over the page that the reader goes on to.
    loading.close();
  }
  const shown = openOverlay(<Advertisement url={url} link={link} />, { place: "fill", backdrop: "clear" });
  // Counted as soon as it opens, not when it closes, so leaving the app in between doesn't make it
  // due again.
  await conditions.afterAdOpened();
  await shown.result;
}

/**
 * Both the picture and the button close the overlay, which ends the wait in showAd. The picture
 * has an empty alt because the tap area around it already carries a label.
 */
function Advertisement({ url, link }: { url: string; link: string }) {
  const overlay = useOverlay();
  return (
    <div className={styles.ground}>
      <div className={styles.ad}>
        <p id={overlay.titleId} className={styles.mark}>
          {translate("advertisement")}
        </p>
        <TapArea
          aria-label={link}
          onTap={() => {
            openLink(link);
            overlay.close();
          }}
        >
          <img className={styles.picture} src={url} alt="" />
        </TapArea>
        <FilledButton label={lookupText("close")} onTap={() => overlay.close()} />
      </div>
    </div>
  );
}
