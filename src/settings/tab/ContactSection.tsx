/*
 * Lists the ways to get in touch that the operator has configured, and leaves out the card if none
 * remains. The links open directly. Mail takes a longer path through writeToSupport, which falls
 * back to copying the address when no mail can be composed.
 */
import { faComments, faEnvelope, faHashtag } from "@fortawesome/free-solid-svg-icons";
import { operatorSettings } from "@/cloud/operatorSettings";
import { composeMail } from "@/platform/composeMail";
import { openLink } from "@/platform/openLink";
import { copyText } from "@/platform/share";
import { CheckLock } from "@/state/CheckLock";
import { engineOfTexts, translate } from "@/text/texts";
import { SettingsTile } from "@/ui/choices/SettingsTile";
import { showMessageDialog, tellIfFailing } from "@/ui/dialogs/dialogs";
import { TitledSection } from "@/ui/headers/TitledSection";
import { showSnackMessage } from "@/ui/messages/showSnackMessage";

/** How to reach the people behind the app. */
export function ContactSection() {
  const { supportAddress, openChatLink, socialMediaLink } = operatorSettings();
  // The chat is offered in Korean alone. In other languages the empty string hides its row and
  // counts as absent in the check below.
  const chatLink = engineOfTexts.language === "ko" ? openChatLink : "";
  if (!chatLink && !socialMediaLink && !supportAddress) return null;
  return (
    <TitledSection isCard title={translate("communicate")}>
      {chatLink && (
        <SettingsTile title={translate("kakaotalk")} icon={faComments} onTap={() => openLink(chatLink)} />
      )}
      {socialMediaLink && (
        <SettingsTile
          title={translate("toInstagram")}
          icon={faHashtag}
          onTap={() => openLink(socialMediaLink)}
        />
      )}
      {supportAddress && (
        <SettingsTile
          title={translate("contactUs.title")}
          subtitle={supportAddress}
          icon={faEnvelope}
          onTap={() => writeToSupport(supportAddress)}
        />
      )}
    </TitledSection>
  );
}

async function writeToSupport(supportAddress: string): Promise<void> {
  const subject = translate("contactUs.emailSubject");
  // The lock check is suspended while the mail is being composed. A truthy result ends the matter;
  // otherwise the dialog offers the address for copying.
  if (await CheckLock.instance.suspendWhile(() => composeMail(supportAddress, subject))) return;
  const answer = await showMessageDialog(translate("contactUs.cannotSendMail"), {
    title: translate("contactUs.title"),
  });
  if (answer !== "ok") return;
  // The success message depends on this result, so a failed copy is not announced as done.
  const isCopied = await tellIfFailing(() => copyText(supportAddress));
  if (isCopied) showSnackMessage(translate("contactUs.emailCopied"));
}
