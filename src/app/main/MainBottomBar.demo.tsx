import { faLightbulb, faUser } from "@fortawesome/free-regular-svg-icons";
import { faBookOpen, faMedal } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import { EventStream } from "@/platform/EventStream";
import { translate } from "@/text/texts";
import type { Demos } from "@/ui/demo";
import { SettingsSection } from "@/ui/headers/SettingsSection";
import type { MainTab } from "../tabs";
import { BackgroundCircle } from "./BackgroundCircle";
import { MainBottomBar } from "./MainBottomBar";
import styles from "./MainPage.module.css";
import type { BackgroundCircleEvent } from "./MainPageViewModel";

const sizes = [1, 1.2, 1.15, 1.2];
const labels = ["main.home", "main.achievement", "main.user", "main.home"] as const;
const tabs = [faBookOpen, faLightbulb, faMedal, faUser].map(
  (icon, index) => ({ index, labelKey: labels[index], icon, circleSize: sizes[index] }) as MainTab,
);
const events = new EventStream<BackgroundCircleEvent>();

function Bar() {
  const [current, setCurrent] = useState(tabs[1]!);
  return (
    <div style={{ blockSize: 760, marginInline: -16 }}>
      <div className={styles.main}>
        <BackgroundCircle size={current.circleSize} events={events} />
        <div style={{ position: "relative" }}>
          <SettingsSection title={translate(current.labelKey)} message="What would you like to read next?" />
        </div>
        <MainBottomBar tabs={tabs} current={current} onSelect={setCurrent} />
      </div>
    </div>
  );
}

export const demos: Demos = { MainBottomBar: () => <Bar /> };
