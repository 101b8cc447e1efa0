/*
 * Shows the signed-in reader's profile and lets him change it, sign out or delete the account.
 * Changes go through UserBloc, and useUser supplies the user that the page draws. Signing out
 * closes the page and leaves the app running, whereas a deletion restarts it. When the session has
 * to be renewed, a card above the profile leads to the sign-in page.
 */
import { locate } from "@/platform/locator";
import { restartApp } from "@/state/restartApp";
import { UserBloc } from "@/state/UserBloc";
import { useNeedsSignIn, useUser } from "@/state/useUser";
import { lookupText, translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { OptionCard } from "@/ui/cards/OptionCard";
import { showConfirmDialog, showLoadingWhile, showMessageDialog } from "@/ui/dialogs/dialogs";
import { showSnackMessage } from "@/ui/messages/showSnackMessage";
import { pushPage } from "@/ui/navigation/navigator";
import type { RouteHandle } from "@/ui/navigation/RouteStack";
import { usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { showTypedNumberConfirmSheet } from "@/ui/sheets/showTypedNumberConfirmSheet";
import { DeleteAccountUseCase } from "./DeleteAccountUseCase";
import { ProfileHeader } from "./ProfileHeader";
import { saveProfileImage } from "./saveProfileImage";
import styles from "./UserInfoPage.module.css";

declare module "@/ui/navigation/screens" {
  interface Screens {
    user_info: object;
  }
}

async function changeImage(picture: File): Promise<void> {
  await showLoadingWhile(
    async () => locate(UserBloc).updateUser({ image: await saveProfileImage(picture) }),
    translate("userInfo.imageFailed"),
  );
}

async function changeName(name: string): Promise<void> {
  const userBloc = locate(UserBloc);
  // An empty name is ignored, and an unchanged one costs no update.
  if (name && name !== userBloc.user?.name) await showLoadingWhile(() => userBloc.updateUser({ name }));
}

async function signOut(page: RouteHandle<unknown>): Promise<void> {
  const answer = await showConfirmDialog({
    message: translate("userInfo.signOut.message"),
    secondMessage: translate("userInfo.signOut.subMessage"),
    dismissText: lookupText("noWaitAMinute"),
  });
  // The sign-out runs only after an "ok". If it fails, the page stays open and no success is
  // announced.
  if (answer !== "ok" || !(await showLoadingWhile(() => locate(UserBloc).signOut()))) return;
  // The handle comes in as an argument because hooks can't be called from a tap handler.
  page.close();
  showSnackMessage(translate("userInfo.signOut.success"));
}

async function deleteAccount(): Promise<void> {
  const message = translate("userInfo.deleteAccount.message");
  const confirmText = translate("userInfo.deleteAccount.do");
  const answer = await showConfirmDialog({
    message,
    secondMessage: translate("userInfo.deleteAccount.alert"),
    confirmText,
    dismissText: lookupText("noWaitAMinute"),
  });
  if (answer !== "ok") return;
  const title = translate("userInfo.deleteAccount.title");
  // A second hurdle after the plain question: the reader has to type a number before anything is
  // deleted.
  const isSure = await showTypedNumberConfirmSheet({
    title,
    message,
    secondMessage: translate("userInfo.deleteAccount.subMessage"),
    confirmLabel: confirmText,
  });
  if (!isSure) return;
  // Carries the use case's own answer out of the callback. It stays false until a deletion is
  // reported, so an answer of false leads to the message below and not to a restart.
  let isDeleted = false;
  await showLoadingWhile(async () => {
    isDeleted = await locate(DeleteAccountUseCase).call();
  });
  // A restart drops what pages and services still hold of the deleted account.
  if (isDeleted) restartApp();
  else await showMessageDialog(translate("userInfo.deleteAccount.failed"), { title });
}

/** The reader's own page: who he is for his other devices. */
export default function UserInfoPage() {
  const page = usePage();
  const user = useUser();
  // Can be true while there is still a user: he is known here, but has to sign in again.
  const needsSignIn = useNeedsSignIn();
  // It is on its way out.
  if (!user) return <AppScaffold>{null}</AppScaffold>;
  return (
    <AppScaffold title={translate("userInfo.title")}>
      {needsSignIn && (
        <OptionCard
          title={translate("signIn.again")}
          description={translate("signIn.againDesc")}
          onTap={() => pushPage("sign_in")}
        />
      )}
      <ProfileHeader
        name={user.name ?? ""}
        image={user.image ?? ""}
        email={user.email}
        providerIds={user.providerIds}
        onImage={changeImage}
        onName={changeName}
      />
      <div className={styles.links}>
        <TapArea className={styles.link} onTap={() => signOut(page)}>
          {translate("userInfo.signOut.title")}
        </TapArea>
        <span className={styles.divider} />
        <TapArea className={styles.link} onTap={deleteAccount}>
          {translate("userInfo.deleteAccount.title")}
        </TapArea>
      </div>
    </AppScaffold>
  );
}
