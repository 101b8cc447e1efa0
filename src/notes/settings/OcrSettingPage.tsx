/*
 * Lets the reader choose the camera for photographed pages and whether a picture is cropped before
 * it is read. Both choices are drawn from the settings and written back to them at once. The
 * camera is a segment index on screen and a name in the settings, and CAMERAS translates between
 * the two.
 */
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { SegmentSelector } from "@/ui/choices/SegmentSelector";
import { SwitchTileList } from "@/ui/choices/SwitchTile";
import { TitledSection } from "@/ui/headers/TitledSection";
import { SettingsPage } from "@/ui/settings/SettingsPage";
import styles from "./OcrSettingPage.module.css";

declare module "@/ui/navigation/screens" {
  interface Screens {
    ocr_setting: object;
  }
}

/**
 * The order is that of the segments, since an index into this list is both what is selected and
 * what is stored from.
 */
const CAMERAS = ["defaultCamera", "silentCamera"] as const;
/**
 * The part of the text keys for each camera: silentCamera is titled by
 * "noteSettings.ocr.cameraType.silent" and described by the same key with "Desc" after it.
 */
const NAMES = { defaultCamera: "default", silentCamera: "silent" } as const;

/** How the text of photographed pages is read. */
export default function OcrSettingPage() {
  const { ocrCameraType, noteCropBeforeOcr } = useSettings();
  const bloc = locate(SettingsBloc);
  // A stored value that isn't in the list counts as defaultCamera, so the index below is never -1
  // and the description always has a key. The setting itself stays as it is until the reader
  // picks.
  const camera = CAMERAS.find((each) => each === ocrCameraType) ?? "defaultCamera";
  const title = translate("noteSettings.ocr.section.camera");
  return (
    <SettingsPage
      title={translate("noteSettings.ocr.title")}
      subtitle={translate("noteSettings.ocr.subtitle")}
    >
      <div className={styles.parts}>
        <TitledSection title={title} padding={16}>
          <SegmentSelector
            label={title}
            options={CAMERAS.map((each) => translate(`noteSettings.ocr.cameraType.${NAMES[each]}`))}
            selectedIndex={CAMERAS.indexOf(camera)}
            onSelect={(index) => bloc.setUnsaved("ocrCameraType", CAMERAS[index]!)}
          />
          <p className={styles.description}>
            {translate(`noteSettings.ocr.cameraType.${NAMES[camera]}Desc`)}
          </p>
        </TitledSection>
        <TitledSection title={translate("noteSettings.ocr.section.options")}>
          <SwitchTileList
            entries={[
              {
                title: translate("noteSettings.cropBeforeOcr.title"),
                description: translate("noteSettings.cropBeforeOcr.desc"),
                value: noteCropBeforeOcr,
                onToggle: (isOn) => bloc.setUnsaved("noteCropBeforeOcr", isOn),
              },
            ]}
          />
        </TitledSection>
      </div>
    </SettingsPage>
  );
}
