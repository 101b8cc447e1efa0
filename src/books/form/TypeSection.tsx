import { pageTypesForBookType } from "@/model/PageType";
import type { FormSectionProps } from "./formSections";
import styles from "./TypeSection.module.css";
import { BookTypeSelector, PageTypeSelector, TotalTimeField } from "./typeFields";

/** What kind of book it is, and what the reader counts it in. */
export function TypeSection({ form, viewModel }: FormSectionProps) {
  const { bookType, pageType, total } = form;
  const isTime = pageType === "TIME";
  return (
    <div className={styles.types}>
      <BookTypeSelector
        selected={bookType}
        onSelect={(type) => viewModel.selectBookType(type)}
        radius="8px 8px 0 0"
      />
      <PageTypeSelector
        key={bookType}
        types={pageTypesForBookType(bookType)}
        selected={pageType}
        onSelect={(type) => viewModel.selectPageType(type)}
        radius={isTime ? "0" : "0 0 8px 8px"}
      />
      {isTime && (
        <div data-field="totalTime">
          <TotalTimeField total={total} onChange={(seconds) => viewModel.change({ total: seconds })} />
        </div>
      )}
    </div>
  );
}
