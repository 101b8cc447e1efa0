import { RentalListSection } from "../rentals/RentalListSection";
import type { FormSectionProps } from "./formSections";

export function RentalsSection({ form, viewModel }: FormSectionProps) {
  return (
    <RentalListSection
      isCompact
      entries={form.rentals}
      onChange={(edit) => viewModel.change({ rentals: edit(viewModel.state.rentals) })}
    />
  );
}
