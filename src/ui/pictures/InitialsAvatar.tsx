import { firstCharacters } from "@/text/firstCharacters";
import { AssetIcon } from "./AssetIcon";
import styles from "./InitialsAvatar.module.css";
import { PictureView } from "./PictureView";

interface InitialsAvatarProps {
  /** A name, of which the first two letters are shown. */
  text: string;
  radius: number;
  /** A web link, or where the picture is stored; it takes the place of the letters. */
  image?: string;
  color?: string;
  background?: string;
  shadowBlur?: number;
  shadowSpread?: number;
}

export function InitialsAvatar(props: InitialsAvatarProps) {
  const { text, radius, image = "", color, background, shadowBlur = 5, shadowSpread = 3 } = props;
  const side = radius * 2;
  return (
    <span
      className={styles.avatar}
      style={{
        inlineSize: side,
        blockSize: side,
        color,
        background,
        boxShadow: `0 0 ${shadowBlur}px ${shadowSpread}px var(--line)`,
        fontSize: radius * 0.8,
      }}
    >
      <PictureView
        path={image}
        fallback={
          firstCharacters(text, 2) || (
            <AssetIcon path="images/icon_svg/person.svg" size={radius * 1.2} color="currentColor" />
          )
        }
      />
    </span>
  );
}
