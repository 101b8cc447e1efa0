/*
 * Draws the card of note settings, where rows lead to pages and two of them preview the present
 * choice. The font row names the chosen font in its subtitle, and the background row shows a small
 * picture of the chosen background. That picture is why the background row uses SettingsTile and
 * pushPage directly: PageRow has no place for trailing content.
 */
import { faNoteSticky } from "@fortawesome/free-regular-svg-icons";
import { faCamera, faEye, faFont, faParagraph, faShuffle } from "@fortawesome/free-solid-svg-icons";
import { noteFontDisplayName } from "@/model/notes/noteFonts";
import { ShareBackgroundView } from "@/notes/share/ShareBackgroundView";
import { shareBackgrounds } from "@/notes/share/shareBackgrounds";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { SettingsTile } from "@/ui/choices/SettingsTile";
import { TitledSection } from "@/ui/headers/TitledSection";
import { pushPage } from "@/ui/navigation/navigator";
import styles from "./NoteSettingsSection.module.css";
import { PageRow } from "./PageRow";

/** How notes look, and what is shown of them. */
export function NoteSettingsSection() {
  const { noteFont, noteBgId } = useSettings();
  // Settings keep just the id, so the background is looked up in the list. An id that matches none
  // gives undefined, and the row then appears without a preview but still opens its page.
  const background = shareBackgrounds.find(({ id }) => id === noteBgId);
  return (
    <TitledSection isCard title={translate("noteSettings.title")}>
      <PageRow
        title="noteSettings.font.title"
        subtitle={noteFontDisplayName(noteFont.font)}
        icon={faFont}
        page="note_font_setting"
      />
      <PageRow title="noteSettings.paragraph.title" icon={faParagraph} page="note_paragraph_setting" />
      <SettingsTile
        title={translate("noteSettings.bg.title")}
        icon={faShuffle}
        trailing={
          background && (
            <span className={styles.background}>
              <ShareBackgroundView background={background} />
            </span>
          )
        }
        onTap={() => pushPage("note_bg_setting")}
      />
      <PageRow title="noteSettings.addMethods.title" icon={faNoteSticky} page="note_add_methods_setting" />
      <PageRow title="noteSettings.view.title" icon={faEye} page="note_display_setting" />
      <PageRow title="noteSettings.ocr.title" icon={faCamera} page="ocr_setting" />
    </TitledSection>
  );
}
