import { faHeart } from "@fortawesome/free-solid-svg-icons";
import { translate } from "@/text/texts";
import { CardBox } from "@/ui/cards/CardBox";
import { StarRatingView } from "@/ui/charts/StarRatingView";
import { Icon } from "@/ui/icons/Icon";
import { BookCoverImage } from "@/ui/pictures/BookCoverImage";
import styles from "./ThemeSample.module.css";

/** A few things as they look on the app's pages, in the colours that lie around it. */
export function ThemeSample() {
  const sample = translate("themeSettings.color.add.sampleUI");
  return (
    <section className={styles.sample}>
      <h2 className={styles.heading}>{sample}</h2>
      <CardBox className={styles.card} radius={8}>
        <BookCoverImage path="" />
        <div className={styles.words}>
          <span>{sample}</span>
          <span className={styles.faint}>{translate("themeSettings.color.add.text")}</span>
          <StarRatingView rating={4.5} size={16} color="var(--secondary)" />
        </div>
      </CardBox>
      <div className={styles.buttons}>
        <SampleButton
          color="var(--on-primary)"
          background="var(--primary)"
          text={translate("themeSettings.color.add.onPrimary")}
        />
        <SampleButton
          color="var(--on-secondary)"
          background="var(--secondary)"
          text={translate("themeSettings.color.add.onSecondary")}
        />
      </div>
    </section>
  );
}

function SampleButton({ color, background, text }: { color: string; background: string; text: string }) {
  return (
    <CardBox className={styles.button} radius={8} background={background} style={{ color }}>
      <span className={styles.label}>
        {translate("themeSettings.color.add.sampleUI")}
        <Icon icon={faHeart} size={16} />
      </span>
      <span className={styles.faint}>{text}</span>
    </CardBox>
  );
}
