import { BookTagRow } from "../tags/BookTagRow";
import type { FormSectionProps } from "./formSections";

export function TagsSection({ form, viewModel }: FormSectionProps) {
  return <BookTagRow tags={form.tags} onChange={(tags) => viewModel.change({ tags })} />;
}
