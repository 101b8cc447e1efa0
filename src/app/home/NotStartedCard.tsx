import { faPlus } from "@fortawesome/free-solid-svg-icons";
import { showAddBookMenu } from "@/books/add/showAddBookMenu";
import { RandomDrawCard } from "@/books/draw/RandomDrawCard";
import { openBook } from "@/books/items/openBook";
import { translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { Icon } from "@/ui/icons/Icon";
import { pushPage } from "@/ui/navigation/navigator";
import { CoverImageView } from "@/ui/pictures/CoverImageView";
import { useViewModel } from "@/ui/useViewModel";
import { HomeSectionHeader } from "./HomeSectionHeader";
import styles from "./NotStartedCard.module.css";
import { NotStartedCardViewModel } from "./NotStartedCardViewModel";

/** The books that wait for their reader, the first ones by their covers. */
export function NotStartedCard({ isReading }: { isReading: boolean }) {
  const [{ books, count }] = useViewModel(() => new NotStartedCardViewModel());
  // A book that is still to come, and while there are few of them, more than one.
  const freePlaces = count === null ? 0 : Math.max(4 - count, 1);
  return (
    <section>
      {!isReading && (count ?? 0) > 1 && (
        <div className={styles.draw}>
          <RandomDrawCard />
        </div>
      )}
      <HomeSectionHeader
        title={translate("books.notStarted.title")}
        onShowAll={() => pushPage("book_not_started_list")}
      />
      <ul className={styles.strip}>
        {Array.from({ length: freePlaces }, (_, place) => (
          <li key={String(place)} aria-hidden={place > 0}>
            <TapArea
              className={`${styles.book} ${styles.free}`}
              aria-label={translate("books.add")}
              tabIndex={place > 0 ? -1 : undefined}
              onTap={() => showAddBookMenu()}
            >
              <Icon icon={faPlus} size={16} />
            </TapArea>
          </li>
        ))}
        {books.map(({ key, value }) => (
          <li key={key}>
            <TapArea
              className={styles.book}
              aria-label={value.title}
              title={value.title}
              onTap={() => openBook({ key })}
            >
              <CoverImageView path={value.image} title={value.title} width={60} height={60} radius={60} />
            </TapArea>
          </li>
        ))}
      </ul>
    </section>
  );
}
