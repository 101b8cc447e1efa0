/*
 * Sets the room between paragraphs with a slider and shows a sample note below it. The sample goes
 * through NoteText, the same component that draws a shared note, and is given only its content.
 */
import { plainTextContent } from "@/model/notes/noteContent";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { CardBox } from "@/ui/cards/CardBox";
import { StepSlider } from "@/ui/fields/StepSlider";
import { SettingsPage } from "@/ui/settings/SettingsPage";
import { NoteText } from "../text/NoteText";

declare module "@/ui/navigation/screens" {
  interface Screens {
    note_paragraph_setting: object;
  }
}

/**
 * In rising order, with finer steps at the small end: 4 apart up to 8, then 8 apart.
 */
const SPACINGS = [0, 4, 8, 16, 24, 32];

/** How much room there is between the paragraphs of a note. */
export default function NoteParagraphPage() {
  // The slider writes a whole new object with spacing alone, so a further field in noteParagraph
  // would have to be passed along there.
  const { noteParagraph } = useSettings();
  return (
    <SettingsPage
      title={translate("noteSettings.paragraph.title")}
      subtitle={translate("noteSettings.paragraph.desc")}
    >
      <StepSlider
        title={translate("noteSettings.paragraph.spacing")}
        values={SPACINGS}
        value={noteParagraph.spacing}
        onChange={(spacing) => locate(SettingsBloc).setUnsaved("noteParagraph", { spacing })}
      />
      <CardBox radius={10} padding={16} style={{ marginBlockStart: 24 }}>
        <NoteText content={plainTextContent(translate("noteSettings.paragraph.sample"))} />
      </CardBox>
    </SettingsPage>
  );
}
