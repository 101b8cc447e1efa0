/*
 * Turns one comment of a note into its stored map and back, leaving the shared fields to the base
 * class.
 */
import { type JsonMap, readText } from "../JsonMap";
import type { FieldsOf } from "../mapFields";
import { RecordBaseModel } from "../RecordBaseModel";

export class NoteCommentModel extends RecordBaseModel {
  content = "";

  constructor(fields: FieldsOf<NoteCommentModel> = {}) {
    super(fields.createdAt, fields.updatedAt);
    // Must run here, after super(): the initializer of content runs once super() returns and would
    // overwrite a text assigned earlier.
    this.assign(fields);
  }

  static fromJson(map: JsonMap): NoteCommentModel {
    const comment = new NoteCommentModel();
    comment.content = readText(map, "content");
    comment.readBase(map);
    return comment;
  }

  toJson(): JsonMap {
    // A deleted comment is stored without its text.
    return this.deleted ? this.baseJson() : { content: this.content, ...this.baseJson() };
  }
}
