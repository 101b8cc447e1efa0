import { faArrowLeft, faDownload, faShareNodes, faSliders } from "@fortawesome/free-solid-svg-icons";
import { type ReactNode, useRef, useState } from "react";
import type { SettingsModel } from "@/model/settings/SettingsModel";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { lookupText, translate } from "@/text/texts";
import { IconTapButton } from "@/ui/buttons/IconTapButton";
import { TapArea } from "@/ui/buttons/TapArea";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { usePage } from "@/ui/navigation/useRoute";
import { showSettingsSheet } from "@/ui/settings/showSettingsSheet";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { handOverPicture } from "./handOverPicture";
import { ShareCard, type ShareLook } from "./ShareCard";
import styles from "./SharePage.module.css";
import { type ShareTab, ShareTools } from "./ShareTools";
import {
  type BackgroundKind,
  backgroundsOfKind,
  randomBackground,
  type ShareBackground,
} from "./shareBackgrounds";
import { shareRatios } from "./shareRatios";

declare module "@/ui/navigation/screens" {
  interface Screens {
    share: {
      args: {
        /** Draws what is shared; the page draws the background. */
        draw: (look: ShareLook) => ReactNode;
        /** The one that it begins with; any when not given. */
        background?: ShareBackground;
        /** The rows of its settings sheet. */
        settings: ReactNode;
        /** How many times larger the picture is than the screen shows it; from 1 to 5. */
        imageSize: (settings: SettingsModel) => number;
        /** Whether the reader sets the size of the words himself. Else all of it is made to fit. */
        isScaledByHand?: (settings: SettingsModel) => boolean;
        /** What is told about it beside its background. */
        details?: Record<string, number>;
      };
    };
  }
}

/** Makes a picture out of a note or a month, to save or to send to a friend. */
export default function SharePage(args: ScreenArgs<"share">) {
  const { draw, settings, imageSize, isScaledByHand = () => false, details } = args;
  const page = usePage<"share">();
  const canScale = isScaledByHand(useSettings());
  const card = useRef<HTMLDivElement>(null);
  const [ratio, setRatio] = useState(shareRatios[1]!);
  const [scale, setScale] = useState(1);
  const [background, setBackground] = useState(() => args.background ?? randomBackground());
  const [tab, setTab] = useState<ShareTab>(background.kind);
  /** The last choice of each kind, for when the reader comes back to it. */
  const chosen = useRef<Partial<Record<BackgroundKind, ShareBackground>>>({ [background.kind]: background });

  function choose(next: ShareBackground): void {
    chosen.current[next.kind] = next;
    setBackground(next);
  }

  function openTab(next: ShareTab): void {
    setTab(next);
    if (next !== "ratio" && next !== "scale") choose(chosen.current[next] ?? backgroundsOfKind(next)[0]!);
  }

  async function openSettings(): Promise<void> {
    await showSettingsSheet(translate("share.setting.title"), settings);
    if (isScaledByHand(locate(SettingsBloc).settings)) return;
    setScale(1);
    setTab((now) => (now === "scale" ? "ratio" : now));
  }

  async function handOver(): Promise<void> {
    const way = await showListPickerSheet({
      title: lookupText("selectTask"),
      options: [
        { value: "local", title: lookupText("save"), icon: faDownload },
        { value: "etc", title: translate("share.title"), icon: faShareNodes },
      ] as const,
    });
    if (!way) return;
    const size = Math.min(Math.max(Math.trunc(imageSize(locate(SettingsBloc).settings)), 1), 5);
    await handOverPicture(card.current!, { way, size, background, details });
  }

  return (
    <div className={styles.page} data-theme="dark">
      <h1 id={page.titleId} className={styles.title}>
        {translate("notes.share")}
      </h1>
      <div className={styles.bar}>
        <IconTapButton icon={faArrowLeft} label={translate("navigation.goBack")} onTap={page.goBack} />
        <IconTapButton
          className={styles.settings}
          icon={faSliders}
          label={translate("share.setting.title")}
          onTap={openSettings}
        />
        <IconTapButton icon={faDownload} label={translate("share.save")} onTap={handOver} />
      </div>
      <ShareCard
        ref={card}
        draw={draw}
        look={{ background, ratio: ratio.value(), scale }}
        canGrow={canScale}
        hint={
          args.isScaledByHand && (
            <TapArea className={styles.hint} onTap={openSettings}>
              {translate("share.smallWords", [translate("share.setting.autoScale.title")])}
            </TapArea>
          )
        }
      />
      <ShareTools
        tab={tab}
        onOpenTab={openTab}
        ratio={ratio}
        onRatio={setRatio}
        scale={canScale ? scale : null}
        onScale={setScale}
        background={background}
        onBackground={choose}
      />
    </div>
  );
}
