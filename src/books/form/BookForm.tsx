import { Fragment } from "react";
import { translate } from "@/text/texts";
import styles from "./BookForm.module.css";
import { type FormSectionProps, formSections } from "./formSections";

/** The sections of the form, one below the other. */
export function BookForm(props: FormSectionProps) {
  const isNewBook = props.viewModel.bookKey === null;
  const sections = formSections.filter((section) => isNewBook || !section.isOnlyForNewBook);
  return (
    <div className={styles.form}>
      {sections.map(({ heading, Section }, index) => (
        <Fragment key={String(index)}>
          {heading && heading !== sections[index - 1]?.heading && (
            <h2 className={styles.heading}>{translate(heading)}</h2>
          )}
          <Section {...props} />
        </Fragment>
      ))}
    </div>
  );
}
