import type { ComponentType } from "react";
import type { TextKey } from "@/text/textKeys";
import { BasicSection } from "./BasicSection";
import type { BookFormState } from "./BookFormState";
import type { BookFormViewModel } from "./BookFormViewModel";
import { CollectionsSection } from "./CollectionsSection";
import { CoverSection } from "./CoverSection";
import { CreatorsSection } from "./CreatorsSection";
import { DescriptionSection } from "./DescriptionSection";
import { PublicationSection } from "./PublicationSection";
import { PurchasesSection } from "./PurchasesSection";
import { ReadStatusSection } from "./ReadStatusSection";
import { RentalsSection } from "./RentalsSection";
import { SeriesSection } from "./SeriesSection";
import { TagsSection } from "./TagsSection";
import { TypeSection } from "./TypeSection";
import { WishlistSection } from "./WishlistSection";

/** A section reads the form and changes it with `viewModel.change({ ... })`; it stores nothing itself. */
export interface FormSectionProps {
  form: BookFormState;
  viewModel: BookFormViewModel;
}

interface FormSection {
  /** The key of its heading. Sections that follow each other share one; without any, a section draws its own. */
  heading?: TextKey;
  Section: ComponentType<FormSectionProps>;
  /** For what is changed on a page of its own once the book is on the shelf. */
  isOnlyForNewBook?: boolean;
}

/** The form of a book from top to bottom. */
export const formSections: readonly FormSection[] = [
  { Section: CoverSection },
  { heading: "books.input.section.basicInfo", Section: BasicSection },
  { heading: "books.input.section.creatorsInfo", Section: CreatorsSection },
  { heading: "books.input.section.publicationInfo", Section: PublicationSection },
  { heading: "books.input.section.typeInfo", Section: TypeSection },
  { heading: "books.input.info.description", Section: DescriptionSection },
  { heading: "books.input.section.seriesInfo", Section: SeriesSection },
  { heading: "books.input.section.classificationInfo", Section: WishlistSection, isOnlyForNewBook: true },
  { heading: "books.input.section.classificationInfo", Section: CollectionsSection, isOnlyForNewBook: true },
  { heading: "books.input.section.classificationInfo", Section: TagsSection, isOnlyForNewBook: true },
  { heading: "books.input.section.statusInfo", Section: ReadStatusSection, isOnlyForNewBook: true },
  { Section: PurchasesSection, isOnlyForNewBook: true },
  { Section: RentalsSection, isOnlyForNewBook: true },
];
