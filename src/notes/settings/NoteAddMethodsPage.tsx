import { NOTE_ADD_METHODS, type NoteAddMethod } from "@/model/settings/settingsOptions";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { SwitchTileList } from "@/ui/choices/SwitchTile";
import { showMessageDialog } from "@/ui/dialogs/dialogs";
import { SettingsPage } from "@/ui/settings/SettingsPage";
import { noteAddIcons } from "../addNote";

declare module "@/ui/navigation/screens" {
  interface Screens {
    note_add_methods_setting: object;
  }
}

/** Which ways to begin a note the reader is offered. */
export default function NoteAddMethodsPage() {
  const { noteAddMethods } = useSettings();

  function toggle(method: NoteAddMethod, isOn: boolean): boolean {
    const chosen = NOTE_ADD_METHODS.filter((each) =>
      each === method ? isOn : noteAddMethods.includes(each),
    );
    if (chosen.length === 0) {
      showMessageDialog(translate("errorAtLeastOne"));
      return false;
    }
    locate(SettingsBloc).setUnsaved("noteAddMethods", chosen);
    return true;
  }

  return (
    <SettingsPage
      title={translate("noteSettings.addMethods.title")}
      subtitle={translate("noteSettings.addMethods.desc")}
    >
      <SwitchTileList
        entries={NOTE_ADD_METHODS.map((method) => ({
          title: translate(`notes.${method}`),
          value: noteAddMethods.includes(method),
          onIcon: noteAddIcons[method],
          offIcon: noteAddIcons[method],
          onToggle: (isOn) => toggle(method, isOn),
        }))}
      />
    </SettingsPage>
  );
}
