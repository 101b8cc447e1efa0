import { type JsonMap, readText, readTextOrNull, readTruth } from "../JsonMap";

/** A picture to send or to remove together with a change. */
export class ImageOperationModel {
  constructor(
    readonly method: string | null,
    /** As the record stores it: below the documents folder. */
    readonly filePath: string,
    public isDone = false,
  ) {}

  static fromJson(map: JsonMap): ImageOperationModel {
    return new ImageOperationModel(
      readTextOrNull(map, "method"),
      readText(map, "file_path"),
      readTruth(map, "is_done"),
    );
  }

  toJson(): JsonMap {
    return { method: this.method, file_path: this.filePath, is_done: this.isDone };
  }
}
