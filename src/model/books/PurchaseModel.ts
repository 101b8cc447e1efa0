import { formatMoney } from "@/text/money";
import { type JsonMap, readInteger, readReal, readRequiredText, readTextOrNull } from "../JsonMap";
import type { FieldsOf } from "../mapFields";
import { RecordBaseModel } from "../RecordBaseModel";

export class PurchaseModel extends RecordBaseModel {
  /** Where the book was bought. */
  from = "";
  price = 0;
  memo = "";
  currencyCode: string | null = null;
  /** 0 when it is not known. */
  purchasedAt = 0;

  constructor(fields: FieldsOf<PurchaseModel> = {}) {
    super(fields.createdAt, fields.updatedAt);
    this.assign(fields);
  }

  static fromJson(map: JsonMap): PurchaseModel {
    const purchase = new PurchaseModel();
    purchase.from = readRequiredText(map, "from");
    purchase.price = readReal(map, "price");
    purchase.memo = readRequiredText(map, "memo");
    purchase.currencyCode = readTextOrNull(map, "currency_code");
    purchase.purchasedAt = readInteger(map, "purchased_at");
    purchase.readBase(map);
    return purchase;
  }

  toJson(): JsonMap {
    return {
      from: this.from,
      price: this.price,
      memo: this.memo,
      currency_code: this.currencyCode,
      purchased_at: this.purchasedAt,
      ...this.baseJson(),
    };
  }

  purchasedAtDateTime(): Date | null {
    return this.purchasedAt < 1 ? null : new Date(this.purchasedAt);
  }

  isWithin(start: Date, end: Date): boolean {
    return this.purchasedAt > 0 && start.getTime() <= this.purchasedAt && this.purchasedAt <= end.getTime();
  }

  /** Empty for a book that cost nothing. */
  priceText(): string {
    return this.price > 0 ? formatMoney(this.price, this.currencyCode) : "";
  }
}
