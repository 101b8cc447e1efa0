/*
 * Lets the reader choose which ways of adding a note are offered. It gives each id a title and an
 * icon and leaves the choosing to the shared page. A new id therefore needs a text under "notes."
 * and an entry in noteAddIcons.
 */
import { NOTE_ADD_METHODS } from "@/model/settings/settingsOptions";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { AddMethodsPage } from "@/ui/settings/AddMethodsPage";
import { storeSetting } from "@/ui/settings/storeSetting";
import { noteAddIcons } from "../addNote";

declare module "@/ui/navigation/screens" {
  interface Screens {
    note_add_methods_setting: object;
  }
}

export default function NoteAddMethodsPage() {
  return (
    <AddMethodsPage
      title={translate("noteSettings.addMethods.title")}
      subtitle={translate("noteSettings.addMethods.desc")}
      methods={NOTE_ADD_METHODS.map((id) => ({
        id,
        title: translate(`notes.${id}`),
        icon: noteAddIcons[id],
      }))}
      offered={useSettings().noteAddMethods}
      store={(methods) => storeSetting("noteAddMethods", methods)}
    />
  );
}
