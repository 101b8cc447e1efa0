import { useEffect, useRef } from "react";
import type { UserModel } from "@/model/sync/UserModel";
import { listenVisibility } from "@/platform/appVisibility";
import { locate } from "@/platform/locator";
import { AuthService, errorCodeOf } from "@/state/AuthService";
import { UserBloc } from "@/state/UserBloc";
import { translate } from "@/text/texts";
import { FilledButton } from "@/ui/buttons/FilledButton";
import { UnderlinedTextButton } from "@/ui/buttons/UnderlinedTextButton";
import { showLoadingDialog, showMessageDialog } from "@/ui/dialogs/dialogs";
import { replacePage } from "@/ui/navigation/navigator";
import { useBackGuard, usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { authErrorMessage } from "./authErrorMessage";
import styles from "./forms.module.css";

declare module "@/ui/navigation/screens" {
  interface Screens {
    email_verification: { args: { user: UserModel } };
  }
}

const tell = (message: string) =>
  showMessageDialog(message, { title: translate("signUp.emailVerification.title") });

async function sendMail(email: string): Promise<void> {
  const loading = showLoadingDialog();
  const error = await locate(AuthService)
    .sendVerificationEmail(email)
    .then(() => "", errorCodeOf);
  loading.close();
  await tell(error ? authErrorMessage(error) : translate("signUp.emailVerification.sentSuccess", [email]));
}

/** Waits until the reader has opened the link in the mail. */
export default function EmailVerificationPage({ user }: { user: UserModel }) {
  const page = usePage();
  const isChecking = useRef(false);
  const email = user.email ?? "";
  // An account without a name is of no use yet.
  useBackGuard(async () => {
    await locate(UserBloc).signOut();
    return true;
  });

  async function check(isQuiet: boolean): Promise<void> {
    if (isChecking.current) return;
    isChecking.current = true;
    const loading = isQuiet ? undefined : showLoadingDialog();
    try {
      const authUser = await locate(UserBloc).reloadAuthUser();
      loading?.close();
      if (authUser?.isVerified) {
        await tell(translate("signUp.emailVerification.verified"));
        void replacePage(page, "sign_up_user_info", { user });
      } else if (!isQuiet) await tell(translate("signUp.emailVerification.checkVerificationDesc"));
    } catch (error) {
      loading?.close();
      if (!isQuiet) await tell(authErrorMessage(errorCodeOf(error)));
    } finally {
      isChecking.current = false;
    }
  }

  const first = useRef(() => {
    void sendMail(email);
    return listenVisibility((isVisible) => isVisible && void check(true));
  });
  useEffect(() => first.current(), []);

  return (
    <AppScaffold title={translate("signUp.emailVerification.title")}>
      <div className={styles.form}>
        <p className={styles.words}>{translate("signUp.emailVerification.checkVerificationDesc")}</p>
        <FilledButton
          label={translate("signUp.emailVerification.checkVerification")}
          onTap={() => check(false)}
        />
        <p className={styles.line}>
          {translate("signUp.emailVerification.notReceived")}
          <UnderlinedTextButton onTap={() => sendMail(email)}>
            {translate("signUp.emailVerification.resend")}
          </UnderlinedTextButton>
        </p>
      </div>
    </AppScaffold>
  );
}
