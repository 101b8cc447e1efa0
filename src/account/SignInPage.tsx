/*
 * Lists the ways to sign in that the operator's settings leave open, and starts the one that is
 * tapped. A tap in the list means signing in; the button below it first asks for a way in a sheet
 * and then starts that one as a sign-up. Both paths meet in one function, which opens a form page
 * for the password and hands Google and Apple to signInAt.
 */
import { faSliders } from "@fortawesome/free-solid-svg-icons";
import { operatorSettings } from "@/cloud/operatorSettings";
import { translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { UnderlinedTextButton } from "@/ui/buttons/UnderlinedTextButton";
import { pushPage } from "@/ui/navigation/navigator";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { signInAt } from "./handleSignInResult";
import { ProviderIcon } from "./ProviderIcon";
import styles from "./SignInPage.module.css";
import { showSignInSettings } from "./showSignInSettings";

declare module "@/ui/navigation/screens" {
  interface Screens {
    sign_in: object;
  }
}

/**
 * Kept as constants, so that the union of providers and the text keys are derived from this one
 * list.
 */
const ways = [
  { provider: "google.com", signIn: "signIn.with.google", signUp: "signUp.with.google" },
  { provider: "apple.com", signIn: "signIn.with.apple", signUp: "signUp.with.apple" },
  { provider: "password", signIn: "signIn.with.email", signUp: "signUp.with.email" },
] as const;

type Provider = (typeof ways)[number]["provider"];

function offeredWays() {
  const { google, apple } = operatorSettings();
  // Just an explicit false takes a way out; a setting that is undefined leaves it in. With google
  // false and apple undefined this is ["google.com", false], and Apple and the password remain.
  const missing = [google === false && "google.com", apple === false && "apple.com"];
  return ways.filter(({ provider }) => !missing.includes(provider));
}

function start(provider: Provider, isSignUp: boolean): void {
  if (provider === "password") void pushPage(isSignUp ? "sign_up_with_email" : "sign_in_with_email");
  else void signInAt({ provider: provider === "google.com" ? "google" : "apple", isSignUp });
}

async function chooseSignUp(): Promise<void> {
  const offered = offeredWays();
  // The password is never filtered out, so there is at least one entry. When it stands alone, the
  // sheet would offer no choice and is skipped.
  if (offered.length === 1) return start(offered[0]!.provider, true);
  const provider = await showListPickerSheet<Provider>({
    title: translate("signUp.title"),
    options: offered.map(({ provider, signUp }) => ({
      value: provider,
      title: translate(signUp),
      content: (
        <span className={styles.choice}>
          <ProviderIcon provider={provider} size={24} />
          {translate(signUp)}
        </span>
      ),
    })),
  });
  // A sheet that gives no provider starts nothing.
  if (provider) start(provider, true);
}

/** Where who has no account on this device signs in, or makes one. */
export default function SignInPage() {
  const settings = { icon: faSliders, label: translate("signIn.settings.title"), onTap: showSignInSettings };
  return (
    <AppScaffold
      title={translate("signIn.title")}
      subtitle={translate("signIn.subtitle")}
      actions={[settings]}
    >
      <div className={styles.ways}>
        {offeredWays().map(({ provider, signIn }) => (
          <TapArea
            key={provider}
            className={styles.way}
            pressScale={0.02}
            onTap={() => start(provider, false)}
          >
            <ProviderIcon provider={provider} size={24} />
            {translate(signIn)}
          </TapArea>
        ))}
      </div>
      <p className={styles.signUp}>
        {translate("signIn.dontHaveAccount")}
        <UnderlinedTextButton onTap={chooseSignUp}>{translate("signUp.title")}</UnderlinedTextButton>
      </p>
    </AppScaffold>
  );
}
