import type { ComponentType } from "react";
import { BasicSection } from "./BasicSection";
import type { BookFormState } from "./BookFormState";
import type { BookFormViewModel } from "./BookFormViewModel";

/** A section reads the form and changes it with `viewModel.change({ ... })`; it stores nothing itself. */
export interface FormSectionProps {
  form: BookFormState;
  viewModel: BookFormViewModel;
}

interface FormSection {
  /** The key of its heading. Sections that follow each other share one; without any, a section draws its own. */
  heading?: string;
  Section: ComponentType<FormSectionProps>;
  /** For what is changed on a page of its own once the book is on the shelf. */
  isOnlyForNewBook?: boolean;
}

/** The form of a book from top to bottom. */
export const formSections: readonly FormSection[] = [
  // The cover stands first, without a heading.
  { heading: "books.input.section.basicInfo", Section: BasicSection },
];
