import { translate } from "@/text/texts";
import styles from "./DescriptionSection.module.css";
import type { FormSectionProps } from "./formSections";

export function DescriptionSection({ form, viewModel }: FormSectionProps) {
  return (
    <div className={styles.place} data-text={form.description}>
      <textarea
        className={styles.text}
        aria-label={translate("books.input.info.description")}
        dir="auto"
        autoCapitalize="sentences"
        rows={6}
        value={form.description}
        onChange={(event) => viewModel.change({ description: event.target.value })}
      />
    </div>
  );
}
