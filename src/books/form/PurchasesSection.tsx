import { PurchaseListSection } from "../purchases/PurchaseListSection";
import type { FormSectionProps } from "./formSections";

export function PurchasesSection({ form, viewModel }: FormSectionProps) {
  return (
    <div data-field="purchases">
      <PurchaseListSection
        isCompact
        entries={form.purchases}
        onChange={(edit) => viewModel.change({ purchases: edit(viewModel.state.purchases) })}
      />
    </div>
  );
}
