import { type JsonMap, readText } from "../JsonMap";
import { RecordBaseModel } from "../RecordBaseModel";

/** A reader's own group of books; the books name the collections they are in. */
export class CollectionModel extends RecordBaseModel {
  constructor(public name = "") {
    super();
  }

  static fromJson(map: JsonMap): CollectionModel {
    const collection = new CollectionModel(readText(map, "name"));
    collection.readBase(map);
    return collection;
  }

  toJson(): JsonMap {
    return { name: this.name, ...this.baseJson() };
  }
}
