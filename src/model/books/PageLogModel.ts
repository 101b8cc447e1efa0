import { type JsonMap, readReal, readText } from "../JsonMap";
import type { FieldsOf } from "../mapFields";
import { RecordBaseModel } from "../RecordBaseModel";
import type { PageType } from "./PageType";

/** A position that was reached; the log's time is its created time. */
export class PageLogModel extends RecordBaseModel {
  pageType: PageType = "PAGE";
  page = 0;

  constructor(fields: FieldsOf<PageLogModel> = {}) {
    super(fields.createdAt, fields.updatedAt);
    this.assign(fields);
  }

  static fromJson(map: JsonMap): PageLogModel {
    const log = new PageLogModel();
    log.pageType = readText(map, "page_type", "PAGE") as PageType;
    log.page = readReal(map, "page");
    log.readBase(map);
    return log;
  }

  toJson(): JsonMap {
    return { page_type: this.pageType, page: this.page, ...this.baseJson() };
  }
}
