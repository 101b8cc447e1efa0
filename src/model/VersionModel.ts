import { type JsonMap, readInteger } from "./JsonMap";

/** The layout version that the stored records of each kind have been brought to. */
export class VersionModel {
  db = 0;
  book = 0;
  note = 0;
  tag = 0;
  /** That of the settings, which are stored under the name "user". */
  user = 0;
  collection = 0;
  streakCache = 0;

  static fromJson(map: JsonMap): VersionModel {
    const version = new VersionModel();
    version.db = readInteger(map, "db");
    version.book = readInteger(map, "book");
    version.note = readInteger(map, "note");
    version.tag = readInteger(map, "tag");
    version.user = readInteger(map, "user");
    version.collection = readInteger(map, "collection");
    version.streakCache = readInteger(map, "streak_cache");
    return version;
  }

  toJson(): JsonMap {
    const { db, book, note, tag, user, collection, streakCache } = this;
    return { db, book, note, tag, user, collection, streak_cache: streakCache };
  }
}
