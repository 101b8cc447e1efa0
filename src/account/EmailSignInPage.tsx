import { useState } from "react";
import { locate } from "@/platform/locator";
import { AuthService } from "@/state/AuthService";
import { translate } from "@/text/texts";
import { FilledButton } from "@/ui/buttons/FilledButton";
import { UnderlinedTextButton } from "@/ui/buttons/UnderlinedTextButton";
import { usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { EmailField, PasswordField } from "./AccountField";
import styles from "./forms.module.css";
import { signInFromForm } from "./handleSignInResult";
import { askForNewPassword } from "./resetPassword";

declare module "@/ui/navigation/screens" {
  interface Screens {
    sign_in_with_email: object;
  }
}

export default function EmailSignInPage() {
  const page = usePage();
  const [typed, setTyped] = useState("");
  const [password, setPassword] = useState("");
  // One that is pasted often brings a blank along, which nobody sees.
  const email = typed.trim();
  const signIn = () => {
    const attempt = async () =>
      email && password
        ? locate(AuthService).signInWithEmail(email, password)
        : { user: null, error: "wrong-password" };
    void signInFromForm("signInEmail", attempt, page);
  };
  return (
    <AppScaffold title={translate("signIn.with.email")} subtitle={translate("signIn.subtitle")}>
      <div className={styles.form}>
        <EmailField value={typed} onChange={setTyped} />
        <PasswordField
          value={password}
          onChange={setPassword}
          autoComplete="current-password"
          onSubmit={signIn}
        />
        <FilledButton label={translate("signIn.title")} onTap={signIn} />
        <UnderlinedTextButton onTap={() => askForNewPassword(email)}>
          {translate("signIn.forgotPassword")}
        </UnderlinedTextButton>
      </div>
    </AppScaffold>
  );
}
