/*
 * Draws the theme out of the settings, with the default light one in place of a missing choice,
 * and tells watchers when it differs.
 */
import { isSameValue } from "@/model/isSameValue";
import { ThemeModel } from "@/model/settings/ThemeModel";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "./SettingsBloc";
import { ViewModel } from "./ViewModel";

const themeOf = ({ settings }: SettingsBloc) => settings.theme ?? ThemeModel.defaultLight();

/** The colours that the whole app is drawn in. */
export class ThemeBloc extends ViewModel<{ theme: ThemeModel }> {
  constructor(private readonly settingsBloc = locate(SettingsBloc)) {
    super({ theme: themeOf(settingsBloc) });
    this.own(settingsBloc.subscribe(() => this.follow()));
  }

  get theme(): ThemeModel {
    return this.state.theme;
  }

  private follow(): void {
    const theme = themeOf(this.settingsBloc);
    // setState calls its watchers even for an equal value, so without this check other settings
    // would stir them too.
    if (!isSameValue(theme, this.theme)) this.setState({ theme });
  }
}
