/*
 * Lets the reader pick a note font on a wheel and a size on a slider, with an editable sample
 * drawn in each font. Turning the wheel only loads the fonts near it; the setting changes when the
 * wheel settles. A new font or size is merged into the newest stored noteFont, so that changing
 * one keeps the other.
 */
import { useCallback, useEffect, useMemo, useState } from "react";
import { noteFontDisplayName, noteFontsForLanguage } from "@/model/notes/noteFonts";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { engineOfTexts, translate } from "@/text/texts";
import { LabelledTextField } from "@/ui/fields/LabelledTextField";
import { StepSlider } from "@/ui/fields/StepSlider";
import { WheelPicker } from "@/ui/pickers/WheelPicker";
import { SettingsPage } from "@/ui/settings/SettingsPage";
import { keepNoteFont, loadNoteFont, noteFontFamily } from "../text/noteFontFamily";
import styles from "./NoteFontPage.module.css";
import { noteFontSampleText } from "./noteFontSamples";

declare module "@/ui/navigation/screens" {
  interface Screens {
    note_font_setting: object;
  }
}

/**
 * In pixels at a root size of 16: the sample divides by 16 to get rem, so 24 becomes 1.5rem and
 * grows with the root size.
 */
const SIZES = [12, 14, 16, 18, 20, 22, 24, 26, 28, 30];
/** So many fonts on each side of the chosen one are loaded, so that they are there when the wheel turns. */
const NEAR = 3;

/** The font of the notes, and its size. */
export default function NoteFontPage() {
  const { noteFont } = useSettings();
  const { font, size } = noteFont;
  const { language } = engineOfTexts;
  const [sample, setSample] = useState(() => noteFontSampleText(language));
  const fonts = useFonts(language, font);
  const change = (fields: Partial<typeof noteFont>) =>
    locate(SettingsBloc).setUnsaved("noteFont", { ...locate(SettingsBloc).settings.noteFont, ...fields });

  const loadNear = useCallback(
    (index: number) => {
      // The start is held at 0 because slice counts a negative one from the end; an end past the
      // list is simply cut. Index 1 loads the fonts 0 to 4, index 10 those from 7 to 13.
      for (const key of fonts.slice(Math.max(index - NEAR, 0), index + NEAR + 1)) void loadNoteFont(key);
    },
    [fonts],
  );
  // Taken once, so that a settled font doesn't hand the wheel a new starting place. It can't be
  // -1, as useFonts puts the present font into the list when it is missing.
  const [initialIndex] = useState(() => fonts.indexOf(font));
  useEffect(() => loadNear(initialIndex), [loadNear, initialIndex]);

  const options = useMemo(
    () =>
      fonts.map((key) => (
        <span key={key} className={styles.font}>
          <span className={styles.name}>{noteFontDisplayName(key)}</span>
          <span
            className={styles.sample}
            dir="auto"
            style={{ fontFamily: noteFontFamily(key), fontSize: `${size / 16}rem` }}
          >
            {sample}
          </span>
        </span>
      )),
    [fonts, sample, size],
  );

  return (
    <SettingsPage
      title={translate("noteSettings.font.title")}
      subtitle={translate("noteSettings.font.desc")}
      gap={24}
    >
      <div className={styles.parts}>
        <LabelledTextField
          label={translate("noteSettings.font.sample")}
          value={sample}
          onChange={setSample}
        />
        <StepSlider
          title={translate("noteSettings.font.size")}
          values={SIZES}
          value={size}
          onChange={(size) => change({ size })}
        />
        <WheelPicker
          className={styles.wheel}
          label={translate("noteSettings.font.font")}
          options={options}
          initialIndex={initialIndex}
          onChange={loadNear}
          onSettle={(index) => {
            const key = fonts[index]!;
            // Compares with the settings as they are now, not as they were at the last render. A
            // wheel that comes back to the same font changes nothing.
            if (key === locate(SettingsBloc).settings.noteFont.font) return;
            change({ font: key });
            void keepNoteFont(key);
          }}
        />
      </div>
    </SettingsPage>
  );
}

/** Those that have the language's letters; before them one of another language that the reader has now. */
function useFonts(language: string, font: string): readonly string[] {
  // Holds the font from when the page opened. If it followed the setting, a font of another
  // language would leave the list once another was picked, and all indexes would move by one under
  // the wheel.
  const [first] = useState(font);
  return useMemo(() => {
    const fonts: readonly string[] = noteFontsForLanguage(language);
    return fonts.includes(first) ? fonts : [first, ...fonts];
  }, [language, first]);
}
