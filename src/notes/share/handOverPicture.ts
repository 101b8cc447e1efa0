import { AnalyticsService } from "@/cloud/AnalyticsService";
import { type ShareResult, saveFile } from "@/platform/share";
import { uniqueFileName } from "@/platform/uniqueFileName";
import { isOnIPhoneHomeScreen } from "@/platform/webKit";
import { lookupText, translate } from "@/text/texts";
import { showLoadingWhile, tellIfFailing } from "@/ui/dialogs/dialogs";
import { handOverFile } from "@/ui/dialogs/handOverFile";
import { showSnackMessage } from "@/ui/messages/showSnackMessage";
import { makeCardPicture } from "./makeCardPicture";
import type { ShareBackground } from "./shareBackgrounds";

interface HandOverOptions {
  /** "local" saves it on the device, "etc" hands it to another app. */
  way: "local" | "etc";
  size: number;
  background: ShareBackground;
  details?: Record<string, number> | undefined;
}

/** Makes a picture of the card, and saves it or sends it on. */
export async function handOverPicture(card: HTMLElement, options: HandOverOptions): Promise<void> {
  const { way, size, background, details } = options;
  let picture: Blob | undefined;
  await showLoadingWhile(async () => {
    picture = await makeCardPicture(card, size);
  });
  if (!picture) return;
  AnalyticsService.logEvent(`share_to_${way}`, {
    bg_type: background.kind,
    bg_name: background.name,
    ...details,
  });
  const file = new File([picture], uniqueFileName("verolind", "png"), { type: "image/png" });
  await tellIfFailing(async () => {
    let result: ShareResult | undefined = "saved";
    if (way === "etc") result = await handOverFile({ file, text: translate("share.message") });
    else if (isOnIPhoneHomeScreen()) result = await handOverFile({ file });
    else saveFile(file);
    if (result === "saved") showSnackMessage(lookupText("saveImageSuccess"));
  });
}
