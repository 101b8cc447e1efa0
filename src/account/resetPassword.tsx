/*
 * Asks for an email address and sends a mail for a new password if the account has one. The
 * providers of the address are looked up first, and they decide between three answers: the mail is
 * sent, there is no such account, or the account signs in another way. Errors of the lookup or the
 * sending end in a message.
 */
import { CloudError } from "@/cloud/CloudConnection";
import { locate } from "@/platform/locator";
import { AuthService, errorCodeOf } from "@/state/AuthService";
import { isValidEmail } from "@/text/accountRules";
import { translate } from "@/text/texts";
import { showLoadingDialog, showMessageDialog } from "@/ui/dialogs/dialogs";
import { showTextInputSheet } from "@/ui/sheets/showTextInputSheet";
import { AccountLine } from "./AccountLine";
import { authErrorMessage } from "./authErrorMessage";

export async function askForNewPassword(typed: string): Promise<void> {
  const email = await showTextInputSheet({
    title: translate("signIn.resetPassword.title"),
    header: translate("signIn.resetPassword.message"),
    label: translate("account.email"),
    initialText: typed,
    keyboard: "email",
    check: (text) => (isValidEmail(text.trim()) ? undefined : translate("ERROR_INVALID_EMAIL")),
    confirmLabel: translate("send"),
  });
  if (email) await resetPassword(email.trim());
}

/** Sends a mail that leads to a new password, to who has one. */
async function resetPassword(email: string): Promise<void> {
  const title = translate("signIn.resetPassword.title");
  const loading = showLoadingDialog();
  try {
    const providerIds = await findProviders(email);
    const hasPassword = providerIds.includes("password");
    // Still under the loading dialog, so success is announced only after the sending is done.
    if (hasPassword) await locate(AuthService).sendPasswordReset(email);
    loading.close();
    if (hasPassword) await showMessageDialog(translate("signIn.resetPassword.sendSuccess"), { title });
    else if (providerIds.length === 0)
      await showMessageDialog(translate("signIn.resetPassword.userNotExist"));
    else {
      // With ["google.com"], for example, the reader sees the address and the provider that he
      // signs in with.
      const children = <AccountLine email={email} providerIds={providerIds} />;
      await showMessageDialog(translate("signIn.resetPassword.userNotEmail"), { children });
    }
  } catch (error) {
    // An error from the lookup or the sending arrives with the loading dialog still open.
    loading.close();
    await showMessageDialog(authErrorMessage(errorCodeOf(error)), { title });
  }
}

/** A server that doesn't answer says nothing about the account; one that refuses knows of none. */
async function findProviders(email: string): Promise<string[]> {
  try {
    return await locate(AuthService).findUserByEmail(email);
  } catch (error) {
    // A CloudError with status 404 becomes an empty list and reads as "no such account". Status
    // 429 says only that there were too many requests, so it goes on to the caller like a failed
    // connection.
    if (error instanceof CloudError && error.status !== 429) return [];
    throw error;
  }
}
