/*
 * Offers one tile for a random background and one for each of the share backgrounds, and puts the
 * id of the picked tile into the settings. The page keeps no choice of its own: a tile is marked
 * when its id equals the stored one, so a pick shows once the settings have changed.
 */
import { faShuffle } from "@fortawesome/free-solid-svg-icons";
import type { ReactNode } from "react";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { CornerCheckTile } from "@/ui/choices/CornerCheckTile";
import { Icon } from "@/ui/icons/Icon";
import { SettingsPage } from "@/ui/settings/SettingsPage";
import { ShareBackgroundView } from "../share/ShareBackgroundView";
import { shareBackgrounds } from "../share/shareBackgrounds";
import styles from "./NoteBackgroundPage.module.css";

declare module "@/ui/navigation/screens" {
  interface Screens {
    note_bg_setting: object;
  }
}

/** On what notes are shared, when the reader doesn't choose anew each time. */
export default function NoteBackgroundPage() {
  // An id that belongs to none of the tiles leaves them all unmarked.
  const { noteBgId } = useSettings();
  const tile = (id: string, name: string, content: ReactNode) => (
    <CornerCheckTile
      key={id}
      className={styles.tile}
      aria-label={name}
      group="background"
      isSelected={id === noteBgId}
      onSelect={() => locate(SettingsBloc).setUnsaved("noteBgId", id)}
    >
      {content}
    </CornerCheckTile>
  );
  // Serves twice: as the tile's aria-label and as the words seen on it. The other tiles show just
  // a picture, so their name is only in the label.
  const random = translate("random");
  return (
    <SettingsPage
      title={translate("noteSettings.bg.title")}
      subtitle={translate("noteSettings.bg.desc")}
      gap={24}
    >
      <div className={styles.tiles}>
        {tile(
          "",
          random,
          <span className={styles.random}>
            <Icon icon={faShuffle} size={20} />
            {random}
          </span>,
        )}
        {shareBackgrounds.map((each) => tile(each.id, each.name, <ShareBackgroundView background={each} />))}
      </div>
    </SettingsPage>
  );
}
