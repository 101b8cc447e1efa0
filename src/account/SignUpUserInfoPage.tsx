/*
 * Lets a reader who has just signed in with a new account set a name and a picture before the
 * account is created. Both are held in the page's state until he confirms; then the picture is
 * uploaded, the user is created and the page for the first upload opens. Going back instead signs
 * him out, after a question.
 */
import { faCheck } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import type { UserModel } from "@/model/sync/UserModel";
import { FileStore, temporaryPath } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { UserBloc } from "@/state/UserBloc";
import { lookupText, translate } from "@/text/texts";
import { FilledButton } from "@/ui/buttons/FilledButton";
import { showConfirmDialog, showLoadingWhile } from "@/ui/dialogs/dialogs";
import { pushPage } from "@/ui/navigation/navigator";
import { useBackGuard } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { ProfileHeader } from "./ProfileHeader";
import { saveProfileImage } from "./saveProfileImage";

declare module "@/ui/navigation/screens" {
  interface Screens {
    sign_up_user_info: { args: { user: UserModel } };
  }
}

/** Gives a new account its name and picture. Then the books of this device become those of the account. */
export default function SignUpUserInfoPage({ user }: { user: UserModel }) {
  const [name, setName] = useState(user.name ?? "");
  // What the header shows: the account's own image, or the temporary path of a chosen one. The
  // file to upload is kept apart in picture.
  const [image, setImage] = useState(user.image ?? "");
  const [picture, setPicture] = useState<File>();

  useBackGuard(async () => {
    const answer = await showConfirmDialog({
      message: translate("signUp.cancel"),
      confirmText: lookupText("yes"),
      dismissText: lookupText("noWaitAMinute"),
    });
    // False keeps the page open, so nothing is lost by a mistaken step back.
    if (answer !== "ok") return false;
    await showLoadingWhile(() => locate(UserBloc).signOut());
    return true;
  });

  async function choosePicture(chosen: File): Promise<void> {
    // The time gives a later choice another path, so the state changes and the header gets a new
    // image.
    const path = `${temporaryPath}/profile_${Date.now()}.jpg`;
    await locate(FileStore).write(path, chosen);
    setPicture(chosen);
    setImage(path);
  }

  async function complete(): Promise<void> {
    // The button below is disabled without a name, but the check mark above isn't, so the rule has
    // to hold here too.
    if (!name) return;
    const isSaved = await showLoadingWhile(async () => {
      // The upload comes first because it gives the link that the account stores; the temporary
      // path means nothing on another device.
      user.image = picture ? await saveProfileImage(picture) : image;
      user.name = name;
      await locate(UserBloc).createUser(user);
    }, translate("userInfo.saveFailed"));
    // After a failure the page stays as it is, and the reader can try again.
    if (isSaved) void pushPage("sync_initial_upload", { reason: "sign up" });
  }

  return (
    <AppScaffold
      title={translate("signUp.title")}
      subtitle={translate("signUp.userInfo.subtitle")}
      actions={[{ icon: faCheck, label: lookupText("ok"), onTap: complete }]}
    >
      <ProfileHeader
        name={name}
        image={image}
        email={user.email}
        providerIds={user.providerIds}
        onImage={choosePicture}
        onName={setName}
      />
      <FilledButton label={translate("signUp.title")} isDisabled={!name} onTap={complete} />
    </AppScaffold>
  );
}
