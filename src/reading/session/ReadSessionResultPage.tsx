import { faBookOpen, faClock, faGaugeHigh, faHourglassHalf } from "@fortawesome/free-solid-svg-icons";
import { progressShare } from "@/model/books/readingProgress";
import { useSettings } from "@/state/useSettings";
import { formatUserDate } from "@/text/dates";
import { translate } from "@/text/texts";
import { CardBox } from "@/ui/cards/CardBox";
import { Icon } from "@/ui/icons/Icon";
import { useCountedNumber } from "@/ui/motion/useCountedNumber";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { CoverImageView } from "@/ui/pictures/CoverImageView";
import { HighlightedText } from "@/ui/words/HighlightedText";
import styles from "./ReadSessionResultPage.module.css";
import type { ReadSessionResult, ResultLine } from "./readSessionResult";

declare module "@/ui/navigation/screens" {
  interface Screens {
    read_session_result: { args: { result: ReadSessionResult } };
  }
}

const icons: Record<ResultLine["kind"], typeof faClock> = {
  time: faClock,
  amount: faBookOpen,
  speed: faGaugeHigh,
  remaining: faHourglassHalf,
};

/** What the session that was just saved has brought. */
export default function ReadSessionResultPage({ result }: ScreenArgs<"read_session_result">) {
  const { dateFormat } = useSettings();
  const { image, title } = result.book.value;
  return (
    <AppScaffold
      title={translate("readSession.result.title")}
      subtitle={formatUserDate(result.sessionTime, dateFormat)}
    >
      <div className={styles.cover}>
        <FillingRing share={progressShare(result.book.value)} />
        <CoverImageView path={image} title={title} width={88} height={88} radius={44} />
      </div>
      {result.lines.map(({ kind, text, values }, index) => (
        <CardBox
          key={kind}
          className={styles.card}
          style={{ animationDelay: `${(index + 1) * 300}ms` }}
          radius={16}
        >
          <Icon icon={icons[kind]} size={24} color="var(--primary-text)" />
          <p>
            <HighlightedText text={text} words={values} />
          </p>
        </CardBox>
      ))}
    </AppScaffold>
  );
}

/** How much of the book is read by now. */
function FillingRing({ share }: { share: number }) {
  const shown = useCountedNumber(Math.min(share, 1), 2000);
  return (
    <svg className={styles.ring} viewBox="-60 -60 120 120" aria-hidden>
      <circle r="56" className={styles.track} />
      <circle r="56" className={styles.progress} pathLength="1" strokeDasharray={`${shown} 1`} />
    </svg>
  );
}
