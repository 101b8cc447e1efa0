import { type ReactNode, useEffect, useRef } from "react";
import { translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { LabelledSlider } from "@/ui/fields/LabelledSlider";
import { cubicBezier } from "@/ui/motion/cubicBezier";
import { animateScroll } from "@/ui/strips/animateScroll";
import { ShareBackgroundView } from "./ShareBackgroundView";
import styles from "./ShareTools.module.css";
import {
  BACKGROUND_KINDS,
  type BackgroundKind,
  backgroundsOfKind,
  type ShareBackground,
} from "./shareBackgrounds";
import { type ShareRatio, shareRatios } from "./shareRatios";

export type ShareTab = "ratio" | "scale" | BackgroundKind;

interface ShareToolsProps {
  tab: ShareTab;
  onOpenTab: (tab: ShareTab) => void;
  ratio: ShareRatio;
  onRatio: (ratio: ShareRatio) => void;
  /** Null where the words are made to fit. */
  scale: number | null;
  onScale: (scale: number) => void;
  background: ShareBackground;
  onBackground: (background: ShareBackground) => void;
}

const TAB_NAMES = { solid: "bgType.solid", gradation: "bgType.gradient", image: "bgType.image" } as const;

/** The shape of the picture, the size of its words and its background. */
export function ShareTools(props: ShareToolsProps) {
  const { tab, onOpenTab, ratio, onRatio, scale, onScale, background, onBackground } = props;
  const chip = (of: ShareTab, label: string) => (
    <TapArea
      key={of}
      className={styles.chip}
      aria-pressed={of === tab}
      onTap={() => of !== tab && onOpenTab(of)}
    >
      {label}
    </TapArea>
  );
  return (
    <div className={styles.tools}>
      <div className={styles.chips}>
        {chip("ratio", ratio.label())}
        <span className={styles.divider} />
        {scale !== null && (
          <>
            {chip("scale", `x ${scale.toFixed(2)}`)}
            <span className={styles.divider} />
          </>
        )}
        {BACKGROUND_KINDS.map((kind) => chip(kind, translate(TAB_NAMES[kind])))}
      </div>
      {tab === "ratio" && (
        <Strip key={tab} shown={shareRatios.indexOf(ratio)}>
          {shareRatios.map((each) => (
            <RatioTile
              key={each.label()}
              ratio={each}
              isChosen={each === ratio}
              onTap={() => onRatio(each)}
            />
          ))}
        </Strip>
      )}
      {tab === "scale" && (
        <div className={styles.slider}>
          <LabelledSlider
            title={translate("share.scale")}
            value={scale ?? 1}
            min={0.1}
            max={2.1}
            step={0.1}
            format={(value) => value.toFixed(1)}
            onChange={onScale}
          />
        </div>
      )}
      {tab !== "ratio" && tab !== "scale" && (
        <Strip key={tab} shown={backgroundsOfKind(tab).indexOf(background)}>
          {backgroundsOfKind(tab).map((each) => (
            <TapArea
              key={each.id}
              className={styles.background}
              aria-label={each.name}
              aria-pressed={each === background}
              onTap={() => onBackground(each)}
            >
              <ShareBackgroundView background={each} />
            </TapArea>
          ))}
        </Strip>
      )}
    </div>
  );
}

const easeInOut = cubicBezier(0.42, 0, 0.58, 1);

interface StripProps {
  /** Which of its children it brings into view when it is opened. */
  shown: number;
  children: ReactNode;
}

function Strip({ shown, children }: StripProps) {
  const strip = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: what is tapped later is in view already
  useEffect(() => {
    const timer = setTimeout(() => {
      const list = strip.current!;
      const tile = list.children[shown]?.getBoundingClientRect();
      if (!tile) return;
      const { left, right } = list.getBoundingClientRect();
      const way = (tile.left + tile.right - left - right) / 2;
      animateScroll(list, list.scrollLeft + way, 500, easeInOut);
    }, 100);
    return () => clearTimeout(timer);
  }, []);
  return (
    <div ref={strip} className={styles.strip}>
      {children}
    </div>
  );
}

interface RatioTileProps {
  ratio: ShareRatio;
  isChosen: boolean;
  onTap: () => void;
}

function RatioTile({ ratio, isChosen, onTap }: RatioTileProps) {
  const value = ratio.value();
  return (
    <TapArea className={styles.ratio} aria-pressed={isChosen} onTap={onTap}>
      <span className={styles.shape}>
        <span style={{ aspectRatio: value, [value >= 1 ? "inlineSize" : "blockSize"]: "100%" }} />
      </span>
      {ratio.label()}
    </TapArea>
  );
}
