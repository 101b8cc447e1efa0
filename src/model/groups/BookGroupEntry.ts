import { type JsonMap, readText, readTexts } from "../JsonMap";

/** A tag, a creator or a publisher, with the keys of its books. */
export class BookGroupEntry {
  constructor(
    public name = "",
    public bids: string[] = [],
  ) {}

  get bidCount(): number {
    return this.bids.length;
  }

  static fromJson(map: JsonMap): BookGroupEntry {
    return new BookGroupEntry(readText(map, "name"), readTexts(map, "bids"));
  }

  toJson(): JsonMap {
    return { name: this.name, bids: this.bids, bid_count: this.bidCount };
  }
}
