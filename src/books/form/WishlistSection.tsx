import { lookupText, translate } from "@/text/texts";
import type { FormSectionProps } from "./formSections";
import { SingleChoice } from "./SingleChoice";

export function WishlistSection({ form, viewModel }: FormSectionProps) {
  return (
    <SingleChoice
      title={translate("books.wishlist.addConfirm")}
      options={[true, false]}
      labelOf={(isWish) => lookupText(isWish ? "yes" : "no")}
      selected={form.wishlist}
      onSelect={(wishlist) => viewModel.change({ wishlist })}
    />
  );
}
