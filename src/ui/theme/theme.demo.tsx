import { faBookOpen } from "@fortawesome/free-solid-svg-icons";
import { ThemeModel, themePresetKeys } from "@/model/settings/ThemeModel";
import { CardBox } from "../cards/CardBox";
import type { Demos } from "../demo";
import { Icon } from "../icons/Icon";
import { AnimatedProgressBar } from "../motion/AnimatedProgressBar";
import { ThemedArea } from "./ThemedArea";

const row = { display: "flex", flexWrap: "wrap", alignItems: "center", gap: 12 } as const;

function Preset({ name }: { name: string }) {
  return (
    <ThemedArea theme={ThemeModel.preset(name)}>
      <div style={{ display: "grid", gap: 12, padding: 16 }}>
        <div style={row}>
          {name}
          <span style={{ color: "var(--text-soft)" }}>soft</span>
          <span style={{ color: "var(--primary-text)" }}>main</span>
          <span style={{ color: "var(--secondary-text)" }}>second</span>
        </div>
        <CardBox radius={8} padding={12}>
          On a card
          <AnimatedProgressBar value={0.6} />
        </CardBox>
        <div style={row}>
          {["primary", "secondary"].map((color) => (
            <CardBox
              key={color}
              radius={8}
              padding={12}
              background={`var(--${color})`}
              style={{ color: `var(--on-${color})` }}
            >
              <Icon icon={faBookOpen} size={24} />
            </CardBox>
          ))}
        </div>
      </div>
    </ThemedArea>
  );
}

export const demos: Demos = {
  "ThemedArea, all presets": () => (
    <div style={{ display: "grid", gridTemplateColumns: "repeat(2, minmax(0, 1fr))", marginInline: -16 }}>
      {themePresetKeys.map((key) => (
        <Preset key={key} name={key} />
      ))}
    </div>
  ),
};
