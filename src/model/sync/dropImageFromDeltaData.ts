import type { JsonMap } from "../JsonMap";
import type { DeltaModel } from "./DeltaModel";
import type { ImageOperationModel } from "./ImageOperationModel";

/** Takes a picture whose file is gone out of a change, so that no other device waits for it. */
export function dropImageFromDeltaData(delta: DeltaModel, { filePath }: ImageOperationModel): void {
  if (delta.type !== "book" && delta.type !== "note") return;
  const field = delta.type === "book" ? "image" : "images";
  const withoutImage = (value: unknown) =>
    delta.type === "book" ? "" : ((value ?? []) as string[]).filter((path) => path !== filePath);

  if (delta.method !== "update") {
    delta.data = { ...delta.data, [field]: withoutImage(delta.data[field]) };
    return;
  }
  // An update carries the differences of the record, not its fields.
  const added: JsonMap = { ...delta.data.added };
  const modified: JsonMap = { ...delta.data.modified };
  if (field in added) added[field] = withoutImage(added[field]);
  if (field in modified) modified[field] = { ...modified[field], new: withoutImage(modified[field].new) };
  delta.data = { ...delta.data, added, modified };
}
