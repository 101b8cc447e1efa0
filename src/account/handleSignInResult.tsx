/*
 * Carries a sign-in from the reader's tap to the page that follows it. Google, Apple and the email
 * forms each supply an attempt; UserBloc turns its outcome into a result, and a thrown error
 * becomes a result as well. One function then decides what comes next: a message, a sign-up page,
 * the first sync or the way back to the first page. A sign-in that was finished in place of the
 * app joins the same path on return.
 */
import { locate } from "@/platform/locator";
import { type AuthAttempt, AuthService, errorCodeOf, type OutsideSignIn } from "@/state/AuthService";
import { CheckLock } from "@/state/CheckLock";
import { type SignInKind, type SignInResult, UserBloc } from "@/state/UserBloc";
import { openInitialMerge, openInitialSyncAfterSignIn } from "@/sync/first/openFirstSync";
import type { TextKey } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { showConfirmDialog, showLoadingDialog, showMessageDialog } from "@/ui/dialogs/dialogs";
import { showSnackMessage } from "@/ui/messages/showSnackMessage";
import { pushPage, replacePage, returnToFirstPage } from "@/ui/navigation/navigator";
import type { RouteHandle } from "@/ui/navigation/RouteStack";
import { AccountLine } from "./AccountLine";
import { authErrorMessage } from "./authErrorMessage";
import { SignInRequestSetting } from "./SignInRequestSetting";

const titles: Record<SignInKind, TextKey> = {
  signInGoogle: "signIn.title",
  signInApple: "signIn.title",
  signInEmail: "signIn.title",
  signUpEmail: "signUp.title",
};
const kinds = { google: "signInGoogle", apple: "signInApple" } as const;

/** Call it within the reader's tap: the window of Google or Apple opens at once, or not at all. */
export function signInAt(way: OutsideSignIn): Promise<void> {
  // Only wrapped here; signIn calls it while the loading dialog is open.
  const attempt = () => CheckLock.instance.suspendWhile(() => locate(AuthService).signInAt(way));
  return signIn(kinds[way.provider], attempt, (result) => handleSignInResult(result, way));
}

/** From a page with a form, which makes room for the next one. */
export function signInFromForm(
  kind: "signInEmail" | "signUpEmail",
  attempt: () => Promise<AuthAttempt>,
  page: RouteHandle<unknown>,
): Promise<void> {
  return signIn(kind, attempt, (result) => handleSignInResult(result, { form: page }));
}

async function signIn(
  kind: SignInKind,
  attempt: () => Promise<AuthAttempt>,
  goOn: (result: SignInResult) => Promise<void>,
): Promise<void> {
  const loading = showLoadingDialog();
  let result: SignInResult;
  try {
    // Nothing may be awaited before attempt() is called. Up to here all runs in the same turn as
    // the tap, and browsers block a window that opens later.
    result = await locate(UserBloc).findUserFromRemote(kind, await attempt());
  } catch (error) {
    result = { kind, user: null, error: errorCodeOf(error) };
  } finally {
    // Closed before goOn, which may open dialogs and pages of its own.
    loading.close();
  }
  await goOn(result);
}

interface Options extends Pick<OutsideSignIn, "isSignUp" | "joinsBooks"> {
  form?: RouteHandle<unknown>;
}

/** Leads on from a sign-in, wherever it came to its end. */
export async function handleSignInResult(
  result: SignInResult,
  { isSignUp, joinsBooks, form }: Options = {},
): Promise<void> {
  const { kind, user, error } = result;
  const userBloc = locate(UserBloc);
  // The two errors that come with a user are handled first, as the general branch below would show
  // them as plain failures.
  if (error === "ERROR_ANOTHER_ACCOUNT" && user) {
    await showMessageDialog(translate("userInfo.alreadyExists.message"), {
      title: translate("userInfo.alreadyExists.title"),
      children: <AccountLine {...user} />,
    });
  } else if (error === "ERROR_NEED_TO_SIGN_UP" && user) {
    // A form is replaced, so going back from the next page doesn't lead to it.
    if (form && userBloc.needsEmailVerification) void replacePage(form, "email_verification", { user });
    else if (form) void replacePage(form, "sign_up_user_info", { user });
    else if (isSignUp || (await wantsToSignUp())) void pushPage("sign_up_user_info", { user });
    else await userBloc.signOut();
  } else if (error || !user) {
    await showMessageDialog(authErrorMessage(error), { title: translate(titles[kind]) });
  } else {
    // Clears the dismissals and the waiting time, so after a later sign-out the reminder starts
    // from the beginning.
    void locate(SignInRequestSetting).enable();
    // A reader who is back needs no first sync. For others joinsBooks picks the merge; without it
    // the usual first sync opens, with signing out as its way to cancel.
    if (!result.isBack && joinsBooks) return openInitialMerge();
    if (!result.isBack) return openInitialSyncAfterSignIn(() => userBloc.signOut());
    returnToFirstPage();
    showSnackMessage(translate("signIn.againDone"));
  }
}

async function wantsToSignUp(): Promise<boolean> {
  const answer = await showConfirmDialog({
    title: translate("signUp.needed"),
    message: translate("signUp.neededSubMessage"),
  });
  return answer === "ok";
}

/** Where windows are blocked, the reader signs in at Google or Apple in the place of the app, and comes back here. */
export async function resumeSignIn(): Promise<boolean> {
  const left = await locate(AuthService).finishSignInElsewhere();
  // False tells the caller that no sign-in was brought back, and that it should go on as usual.
  if (!left?.attempt.user) return false;
  const { signIn, attempt } = left;
  const result = await locate(UserBloc).findUserFromRemote(kinds[signIn.provider], attempt);
  // The stored request still holds isSignUp and joinsBooks, so the choice made before leaving the
  // app counts here.
  await handleSignInResult(result, signIn);
  return true;
}
