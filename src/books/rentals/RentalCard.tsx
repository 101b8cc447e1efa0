/*
 * Draws one loan as a log entry with its dates, length, lender and memo. Whether the loan is still
 * out and whether it is overdue decide where the remaining time appears and in which colour. The
 * card changes nothing itself: editing, deleting and returning go to the callbacks of its parent,
 * returning only after the reader has confirmed it.
 */
import { faCheck } from "@fortawesome/free-solid-svg-icons";
import type { RentalModel } from "@/model/books/RentalModel";
import { rentalDueColor, rentalDueText } from "@/model/books/rentalDueText";
import { daysBetween } from "@/model/calendarDays";
import { useSettings } from "@/state/useSettings";
import { formatUserDate } from "@/text/dates";
import type { TextKeyIn } from "@/text/textKeys";
import { translate, translateCount } from "@/text/texts";
import { IconTextButton } from "@/ui/buttons/IconTextButton";
import { showConfirmDialog } from "@/ui/dialogs/dialogs";
import { Icon } from "@/ui/icons/Icon";
import { LogEntryCard } from "../log/LogEntryCard";
import styles from "./RentalCard.module.css";

interface RentalCardProps {
  rental: RentalModel;
  onEdit: () => void;
  onDelete: () => void;
  /**
   * Called after the reader has said yes in the dialog, so the parent need not ask again.
   */
  onReturn: () => void;
}

/** One loan of a book; while the book is out, it says how long yet. */
export function RentalCard({ rental, onEdit, onDelete, onReturn }: RentalCardProps) {
  const { dateFormat } = useSettings();
  const text = (key: TextKeyIn<"books.rentals">) => translate(`books.rentals.${key}`);
  const isOut = rental.isToReturn();
  const isOverdue = rental.isOverdue();
  // A loan of 7 days from 28 March is due on 4 April; seen on 30 March, it has 5 days left.
  const daysLeft = daysBetween(new Date(), rental.dueDate());
  // Shown in one place at a time: in the header once the loan is overdue, or in brackets behind
  // the due date while it is out and still in time. A returned loan that isn't overdue shows the
  // bare date.
  const dueText = rentalDueText(daysLeft);
  // Without a colour for a loan that is back, its due date looks like the other facts.
  const dueColor = isOut ? rentalDueColor(daysLeft) : undefined;
  const dueDay = formatUserDate(rental.dueDate(), dateFormat);

  async function confirmReturn(): Promise<void> {
    const answer = await showConfirmDialog({
      title: text("return.action"),
      message: text("return.confirmMessage"),
    });
    // Any other answer leaves the loan as it is.
    if (answer === "ok") onReturn();
  }

  return (
    <LogEntryCard
      markColor={isOverdue ? dueColor : undefined}
      header={
        isOverdue && (
          <p className={styles.overdue} style={{ color: dueColor }}>
            <bdi>{dueText}</bdi>
          </p>
        )
      }
      facts={[
        { label: text("rentalAt"), value: formatUserDate(rental.rentalDay(), dateFormat) },
        {
          label: text("returnDueDate"),
          value: isOut && !isOverdue ? `${dueDay} (${dueText})` : dueDay,
          color: dueColor,
        },
        { label: text("rentalDays"), value: translateCount("time.days", rental.days) },
        {
          label: text(rental.isReturnedByItself() ? "returnedByItself" : "returnedAt"),
          value: formatUserDate(rental.returnedAt, dateFormat, ""),
        },
        { label: text("from"), value: rental.from },
        { label: text("memo"), value: rental.memo },
      ]}
      onEdit={onEdit}
      onDelete={onDelete}
    >
      {isOut && (
        <IconTextButton
          className={styles.return}
          icon={<Icon icon={faCheck} size={16} />}
          label={text("return.action")}
          background="var(--bg)"
          onTap={confirmReturn}
        />
      )}
    </LogEntryCard>
  );
}
