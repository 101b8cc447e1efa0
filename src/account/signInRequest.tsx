/*
 * Reminds the reader to sign in, by a banner over the first page. One function decides whether a
 * reminder is wanted and sends an event; the other draws the banner and notes how the reader
 * answers. The banner serves two cases: a reader without an account, who can put it off or refuse
 * it, and one who has to sign in again.
 */
import { faTriangleExclamation, faUser } from "@fortawesome/free-solid-svg-icons";
import { locate } from "@/platform/locator";
import { AppEventBus } from "@/state/eventBuses";
import { UserBloc } from "@/state/UserBloc";
import { translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { Icon } from "@/ui/icons/Icon";
import { showOverlayBanner } from "@/ui/messages/showOverlayBanner";
import { pushPage } from "@/ui/navigation/navigator";
import { routeStack } from "@/ui/navigation/RouteStack";
import { SignInRequestSetting } from "./SignInRequestSetting";
import styles from "./signInRequest.module.css";

declare module "@/state/eventBuses" {
  interface AppEvents {
    signInRequest: object;
  }
}

/**
 * Five minutes.
 */
const SHOWN_MS = 300_000;
const PATIENCE = 3;

/** Answers whether the reader is to be reminded of what an account is good for, or that he has to sign in again. */
export async function offerSignIn(): Promise<boolean> {
  const { isSignedIn, needsSignIn } = locate(UserBloc);
  const setting = locate(SignInRequestSetting);
  // For who is signed in, the stored settings aren't even read.
  const isWanted = !isSignedIn && (await setting.isEnabled()) && (await setting.isDue());
  // A needed new sign-in overrides both the switch and the waiting time.
  if (isWanted || needsSignIn) locate(AppEventBus).send({ type: "signInRequest" });
  return isWanted || needsSignIn;
}

export async function showSignInRequest(): Promise<void> {
  // The reader is busy already: the next start asks again.
  if (routeStack.openRoutes.length > 1) return;
  const setting = locate(SignInRequestSetting);
  const isReturn = locate(UserBloc).needsSignIn;
  // After 0, 1 or 2 dismissals the banner is plain; from the third on it also offers not to be
  // shown again.
  const canRefuse = !isReturn && (await setting.dismissCount()) >= PATIENCE;
  // True from the start for a new sign-in, so closing that banner never lengthens the waits of the
  // reminder.
  let hasActed = isReturn;
  const signIn = () => {
    hasActed = true;
    void pushPage("sign_in");
  };
  const refuse = () => {
    hasActed = true;
    void setting.disable();
  };
  const line = (
    <span className={styles.line}>
      <Icon icon={isReturn ? faTriangleExclamation : faUser} size={24} />
      {translate(isReturn ? "signIn.again" : "signIn.subtitle")}
    </span>
  );
  // Holds two tap areas of its own, so the banner as a whole gets no onTap: a refusal would
  // otherwise open the sign-in page too.
  const withRefusal = (
    <div className={styles.message}>
      <TapArea onTap={signIn}>{line}</TapArea>
      <TapArea className={styles.link} onTap={refuse}>
        {translate("signIn.dontShowAgain")}
      </TapArea>
    </div>
  );
  const close = showOverlayBanner({
    content: canRefuse ? withRefusal : <div className={styles.message}>{line}</div>,
    displayTime: SHOWN_MS,
    onTap: canRefuse ? undefined : signIn,
    // Counts only when the reader neither signed in nor refused.
    onDismissed: () => void (hasActed || setting.recordDismissal()),
    closeIconColor: "var(--text-soft)",
    isLasting: true,
  });
  // It must not lie over what he opens next.
  const stop = routeStack.subscribe(() => {
    // Subscribers are also told when a closed page leaves the stack; with one page open the banner
    // stays.
    if (routeStack.openRoutes.length === 1) return;
    stop();
    close();
  });
}
