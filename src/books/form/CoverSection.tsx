import { CoverTile } from "../cover/CoverTile";
import { chooseCover } from "../cover/chooseCover";
import type { FormSectionProps } from "./formSections";

/** The cover, which the reader can take from the web, his pictures or the camera. */
export function CoverSection({ form, viewModel }: FormSectionProps) {
  async function choose(): Promise<void> {
    const cover = await chooseCover(form.image, form.title);
    if (cover) viewModel.change(cover);
  }
  return <CoverTile image={form.image} onTap={choose} />;
}
