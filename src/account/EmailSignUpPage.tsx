import { useState } from "react";
import { locate } from "@/platform/locator";
import { AuthService } from "@/state/AuthService";
import { translate } from "@/text/texts";
import { FilledButton } from "@/ui/buttons/FilledButton";
import { usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { EmailField, PasswordField } from "./AccountField";
import styles from "./forms.module.css";
import { signInFromForm } from "./handleSignInResult";
import { type EmailSignUp, validateEmailSignUp } from "./validateEmailSignUp";

declare module "@/ui/navigation/screens" {
  interface Screens {
    sign_up_with_email: object;
  }
}

export default function EmailSignUpPage() {
  const page = usePage();
  const [form, setForm] = useState<EmailSignUp>({ email: "", password: "", passwordConfirm: "" });
  const field = (name: keyof EmailSignUp) => ({
    value: form[name],
    onChange: (text: string) => setForm((before) => ({ ...before, [name]: text })),
  });
  const signUp = () => {
    const email = form.email.trim();
    const error = validateEmailSignUp({ ...form, email });
    const attempt = async () =>
      error ? { user: null, error } : locate(AuthService).signUpWithEmail(email, form.password);
    void signInFromForm("signUpEmail", attempt, page);
  };
  return (
    <AppScaffold title={translate("signUp.with.email")} subtitle={translate("signUp.email.subtitle")}>
      <div className={styles.form}>
        <EmailField {...field("email")} />
        <PasswordField {...field("password")} autoComplete="new-password" enterKeyHint="next" />
        <PasswordField
          {...field("passwordConfirm")}
          label={translate("account.passwordConfirm")}
          autoComplete="new-password"
          onSubmit={signUp}
        />
        <FilledButton label={translate("signUp.title")} onTap={signUp} />
      </div>
    </AppScaffold>
  );
}
