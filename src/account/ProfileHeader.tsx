import { faCamera, faImage } from "@fortawesome/free-solid-svg-icons";
import type { ReactNode } from "react";
import { lookupText, translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { pickCroppedImage } from "@/ui/crop/pickCroppedImage";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import { Icon } from "@/ui/icons/Icon";
import { InitialsAvatar } from "@/ui/pictures/InitialsAvatar";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { showTextInputSheet } from "@/ui/sheets/showTextInputSheet";
import { AccountLine } from "./AccountLine";
import styles from "./ProfileHeader.module.css";

interface ProfileHeaderProps {
  name: string;
  image: string;
  email: string | null;
  providerIds: readonly string[];
  onImage: (picture: File) => void;
  onName: (name: string) => void;
}

const PICTURE = { maxWidth: 128, maxHeight: 128, aspectRatio: 1, isCircle: true };

/** Who the reader is, for himself: picture, name and account. */
export function ProfileHeader({ name, image, email, providerIds, onImage, onName }: ProfileHeaderProps) {
  const chooseImage = async () => {
    const source = await showListPickerSheet<"camera" | "gallery">({
      title: translate("userInfo.editImage"),
      options: [
        { value: "camera", title: translate("imageFrom.camera"), icon: faCamera },
        { value: "gallery", title: translate("imageFrom.gallery"), icon: faImage },
      ],
    });
    if (!source) return;
    await tellIfFailing(async () => {
      const picture = await pickCroppedImage(source, PICTURE);
      if (picture) onImage(picture);
    });
  };
  const editName = async () => {
    const title = translate("userInfo.nickname.title");
    const typed = await showTextInputSheet({ title, initialText: name, confirmLabel: lookupText("ok") });
    if (typed !== undefined) onName(typed.trim());
  };
  return (
    <section className={styles.card}>
      <TapArea className={styles.avatar} aria-label={translate("userInfo.editImage")} onTap={chooseImage}>
        <InitialsAvatar text={name} image={image} radius={36} />
        <span className={styles.camera}>
          <Icon icon={faCamera} size={12} />
        </span>
      </TapArea>
      <TapArea className={styles.name} onTap={editName}>
        <Line label={translate("userInfo.nickname.title")}>
          <span className={styles.box}>{name}</span>
        </Line>
        {!name && <span className={styles.hint}>{translate("userInfo.nickname.edit")}</span>}
      </TapArea>
      <Line label={translate("userInfo.account")}>
        <AccountLine email={email} providerIds={providerIds} />
      </Line>
    </section>
  );
}

function Line({ label, children }: { label: string; children: ReactNode }) {
  return (
    <span className={styles.line}>
      <span className={styles.label}>{label}</span>
      {children}
    </span>
  );
}
