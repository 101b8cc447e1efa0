import type { FormSectionProps } from "./formSections";
import { TypeFields } from "./typeFields";

export function TypeSection({ form, viewModel }: FormSectionProps) {
  return <TypeFields form={form} onChange={viewModel.change} />;
}
