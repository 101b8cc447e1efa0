import { translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { pushPage } from "@/ui/navigation/navigator";
import { CoverImageView } from "@/ui/pictures/CoverImageView";
import { useViewModel } from "@/ui/useViewModel";
import { HomeSectionHeader } from "./HomeSectionHeader";
import styles from "./NotStartedCard.module.css";
import { NotStartedCardViewModel } from "./NotStartedCardViewModel";

/** The books that wait for their reader, the first ones by their covers. */
export function NotStartedCard() {
  const [{ books, count }] = useViewModel(() => new NotStartedCardViewModel());
  if (count === 0) return null;
  return (
    <section>
      <HomeSectionHeader
        title={translate("books.notStarted.title")}
        onShowAll={() => pushPage("book_not_started_list")}
      />
      <ul className={styles.strip}>
        {books.map(({ key, value }) => (
          <li key={key}>
            <TapArea
              className={styles.book!}
              aria-label={value.title}
              title={value.title}
              onTap={() => pushPage("book_detail", { bookKey: key })}
            >
              <CoverImageView path={value.image} width={60} height={60} radius={60} />
            </TapArea>
          </li>
        ))}
      </ul>
    </section>
  );
}
