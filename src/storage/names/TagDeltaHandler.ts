/*
 * Passes a tag change that arrived from another device to the matching use case, with createDelta
 * off so that this device doesn't record it as a change of its own.
 */
import { readRequiredText } from "@/model/JsonMap";
import type { DeltaModel } from "@/model/sync/DeltaModel";
import { locate } from "@/platform/locator";
import { RemoveTagUseCase, RenameTagUseCase } from "./tagUseCases";

/** Repeats what another device did to a tag. */
export class TagDeltaHandler {
  constructor(
    private readonly renameTag = locate(RenameTagUseCase),
    private readonly removeTag = locate(RemoveTagUseCase),
  ) {}

  async applyDelete({ data }: DeltaModel): Promise<void> {
    await this.removeTag.call(readRequiredText(data, "tag"), { createDelta: false });
  }

  async applyUpdate({ data }: DeltaModel): Promise<void> {
    // Both names are read before the rename starts, so a change that lacks one alters nothing.
    const [oldTag, newTag] = [readRequiredText(data, "oldTag"), readRequiredText(data, "newTag")];
    await this.renameTag.call(newTag, oldTag, { createDelta: false });
  }
}
