import type { DeltaModel } from "@/model/DeltaModel";
import { readRequiredText } from "@/model/JsonMap";
import type { RemoveTagUseCase, RenameTagUseCase } from "./tagUseCases";

/** Repeats what another device did to a tag. */
export class TagDeltaHandler {
  constructor(
    private readonly renameTag: RenameTagUseCase,
    private readonly removeTag: RemoveTagUseCase,
  ) {}

  applyDelete({ data }: DeltaModel): Promise<void> {
    return this.removeTag.call(readRequiredText(data, "tag"), { createDelta: false });
  }

  applyUpdate({ data }: DeltaModel): Promise<void> {
    const [oldTag, newTag] = [readRequiredText(data, "oldTag"), readRequiredText(data, "newTag")];
    return this.renameTag.call(newTag, oldTag, { createDelta: false });
  }
}
