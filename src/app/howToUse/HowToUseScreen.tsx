import { useEffect, useRef, useState } from "react";
import { lookupText, translate } from "@/text/texts";
import { FilledButton } from "@/ui/buttons/FilledButton";
import { cubicBezier } from "@/ui/motion/cubicBezier";
import { useBackGuard, usePage } from "@/ui/navigation/useRoute";
import { AssetIcon } from "@/ui/pictures/AssetIcon";
import { animateScroll } from "@/ui/strips/animateScroll";
import { scrollByKeyboard } from "@/ui/strips/scrollByKeyboard";
import { HighlightedText } from "@/ui/words/HighlightedText";
import styles from "./HowToUseScreen.module.css";

declare module "@/ui/navigation/screens" {
  interface Screens {
    how_to_use: object;
  }
}

/** Picture and title of each page. */
const PAGES = [
  { picture: "track_your_reading", title: "howToUse.1.title" },
  { picture: "stats", title: "howToUse.2.title" },
  { picture: "calendar", title: "howToUse.3.title" },
  { picture: "achievement", title: "howToUse.4.title" },
] as const;

const easeInOut = cubicBezier(0.42, 0, 0.58, 1);
const stay = () => false;

/** Shows in four pages what the app is for. Only its last button closes it. */
export default function HowToUseScreen() {
  const page = usePage<"how_to_use">();
  const pager = useRef<HTMLDivElement>(null);
  const [current, setCurrent] = useState(0);
  const isLast = current === PAGES.length - 1;
  useBackGuard(stay);
  useEffect(() => scrollByKeyboard(pager.current), []);

  function showNext(): void {
    const { clientWidth } = pager.current!;
    const isRtl = getComputedStyle(pager.current!).direction === "rtl";
    animateScroll(pager.current!, (current + 1) * (isRtl ? -clientWidth : clientWidth), 500, easeInOut);
  }

  return (
    <div className={styles.screen}>
      <div className={styles.dots} aria-hidden="true">
        {PAGES.map(({ picture }, index) => (
          <span key={picture} className={styles.dot} data-current={index === current || undefined} />
        ))}
      </div>
      <div
        ref={pager}
        className={styles.pager}
        onScroll={({ currentTarget: { scrollLeft, clientWidth } }) =>
          setCurrent(Math.round(Math.abs(scrollLeft) / clientWidth))
        }
      >
        {PAGES.map(({ picture, title }, index) => (
          <section key={picture} className={styles.page} inert={index !== current}>
            <h1 className={styles.title} id={index === current ? page.titleId : undefined}>
              <HighlightedText
                text={translate(title)}
                words={[translate(`${title}Accent`)]}
                highlightStyle={{ color: "var(--primary-text)" }}
              />
            </h1>
            <AssetIcon path={`images/app_guide/${picture}.svg`} size={320} className={styles.picture} />
          </section>
        ))}
      </div>
      <FilledButton
        label={isLast ? translate("start") : lookupText("next")}
        onTap={isLast ? () => page.close() : showNext}
      />
    </div>
  );
}
