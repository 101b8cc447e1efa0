/*
 * Lets the reader choose between the two orders of an author's name, shown as two segments. The
 * present choice comes from useSettings, and a new one goes to SettingsBloc.
 */
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { SegmentSelector } from "@/ui/choices/SegmentSelector";
import { SettingsPage } from "@/ui/settings/SettingsPage";

declare module "@/ui/navigation/screens" {
  interface Screens {
    author_name_format_setting: object;
  }
}

/** Which part of a name stands first decides where its books stand in lists by author. */
export default function AuthorNameFormatPage() {
  const { isNameFirst } = useSettings();
  const title = translate("bookSettings.authorNameFormat.title");
  // The segments are known by position alone: index 0 stands for "nameFirst" both in selectedIndex
  // and in onSelect. Reordering the options means changing both of these too.
  return (
    <SettingsPage title={title} subtitle={translate("bookSettings.authorNameFormat.desc")}>
      <SegmentSelector
        label={title}
        options={(["nameFirst", "nameLast"] as const).map((name) =>
          translate(`bookSettings.authorNameFormat.${name}`),
        )}
        selectedIndex={isNameFirst ? 0 : 1}
        onSelect={(index) => locate(SettingsBloc).setUnsaved("isNameFirst", index === 0)}
      />
    </SettingsPage>
  );
}
