import { isEnded, readStatusLabel } from "@/model/books/ReadStatus";
import { translate } from "@/text/texts";
import { StarRatingSection } from "@/ui/fields/StarRatingSection";
import type { FormSectionProps } from "./formSections";
import { ReadDateFields } from "./ReadDateFields";
import { type ReadStatusFormState, readStatusForm } from "./ReadStatusFormState";
import { SingleChoice } from "./SingleChoice";

const STATUSES = ["NOT_STARTED", "READING", "DONE", "GIVE_UP", "PAUSE"] as const;

/** Where the reader stands with a new book. */
export function ReadStatusSection({ form, viewModel }: FormSectionProps) {
  const { reading } = form;
  const { status, star, comment } = reading;
  const change = (changes: Partial<ReadStatusFormState>) =>
    viewModel.change({ reading: { ...reading, ...changes } });
  return (
    <SingleChoice
      title={translate("books.readStatus.title")}
      options={STATUSES}
      labelOf={readStatusLabel}
      selected={status}
      onSelect={(chosen) => chosen !== status && viewModel.change({ reading: readStatusForm(chosen) })}
    >
      {status !== "NOT_STARTED" && (
        <>
          <ReadDateFields reading={reading} onChange={change} />
          {isEnded(status) && (
            <StarRatingSection
              stars={star}
              onStarsChange={(stars) => change({ star: stars })}
              label={translate(status === "DONE" ? "books.bookComment" : "books.readGiveUpComment")}
              comment={comment}
              onCommentChange={(text) => change({ comment: text })}
            />
          )}
        </>
      )}
    </SingleChoice>
  );
}
