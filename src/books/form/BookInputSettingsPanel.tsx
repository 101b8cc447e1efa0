import { useId } from "react";
import type { SingleSelectUiStyle } from "@/model/settings/settingsOptions";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import type { TextKeyIn } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { ChoiceChipsView } from "@/ui/choices/ChipChoiceGroup";
import { SelectableCard } from "@/ui/choices/SelectableCard";
import { SwitchTileList } from "@/ui/choices/SwitchTile";
import { ValueBox } from "@/ui/choices/ValueBox";
import { showSettingsSheet } from "@/ui/settings/showSettingsSheet";
import styles from "./BookInputSettingsPanel.module.css";

const text = (key: TextKeyIn<"books.input.setting">) => translate(`books.input.setting.${key}`);

/** What the form of a book asks for, and how. Whoever shows this stores the choices when it closes. */
export function BookInputSettingsPanel() {
  const settings = useSettings();
  return (
    <div className={styles.panel}>
      <SwitchTileList
        entries={(["showTranslators", "showIllustrators", "showNarrators"] as const).map((name) => ({
          title: text(`${name}.title`),
          description: text(`${name}.desc`),
          value: settings[name],
          onToggle: (isOn: boolean) => locate(SettingsBloc).setUnsaved(name, isOn),
        }))}
      />
      <StyleChoice selected={settings.singleSelectUiStyle} />
    </div>
  );
}

function StyleChoice({ selected }: { selected: SingleSelectUiStyle }) {
  const group = useId();
  const name = "singleSelectUiStyle";
  const sample = <S extends SingleSelectUiStyle>(
    style: S,
    part: TextKeyIn<`books.input.setting.singleSelectUiStyle.${S}`>,
  ) => text(`${name}.${style}.${part}` as TextKeyIn<"books.input.setting">);
  const card = (style: SingleSelectUiStyle, example: React.ReactNode) => (
    <SelectableCard
      group={group}
      isSelected={selected === style}
      onSelect={() => locate(SettingsBloc).setUnsaved("singleSelectUiStyle", style)}
      aria-label={sample(style, "title")}
    >
      <span className={styles.title}>{sample(style, "title")}</span>
      {example}
    </SelectableCard>
  );
  return (
    <div role="radiogroup" className={styles.choice} aria-labelledby={`${group}title`}>
      <h2 id={`${group}title`}>{text(`${name}.title`)}</h2>
      <p className={styles.description}>{text(`${name}.desc`)}</p>
      <div className={styles.cards}>
        {card(
          "spinner",
          <ValueBox label={sample("spinner", "sampleTitle")} value={sample("spinner", "sampleSelected")} />,
        )}
        {card(
          "singleSelectTextWrap",
          <ChoiceChipsView
            options={(["sample1", "sample2", "sample3"] as const).map((part) =>
              sample("singleSelectTextWrap", part),
            )}
            selectedIndex={-1}
          />,
        )}
      </div>
    </div>
  );
}

/** The same in a sheet, over the form that follows it. */
export function openBookInputSettings(): Promise<void> {
  return showSettingsSheet(text("title"), <BookInputSettingsPanel />);
}
