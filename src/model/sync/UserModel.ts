import { type JsonMap, readInteger, readText, readTexts, readTruth } from "../JsonMap";
import { RecordBaseModel } from "../RecordBaseModel";

interface Account {
  uid?: string | null;
  name?: string | null;
  image?: string | null;
  createdAt?: number | null;
}

/** The signed-in reader, and the version of the data that the account holds. */
export class UserModel extends RecordBaseModel {
  modelVersion = 0;
  uid: string | null = "";
  email: string | null = "";
  /** Link of the profile picture. */
  image: string | null = "";
  name: string | null = "";
  providerIds: string[] = [];
  dbVersion = 0;
  active = true;
  /** The device that stored the account's data. */
  uploader: string | null = "";
  forceReuploadDb = false;
  timezoneName: string | null = "";
  timezoneOffset = 0;
  localeName: string | null = "";

  static create(email: string | null, providerIds: string[], account: Account = {}): UserModel {
    const user = new UserModel(account.createdAt);
    user.email = email;
    user.providerIds = providerIds;
    user.uid = account.uid ?? null;
    user.name = account.name ?? null;
    user.image = account.image ?? null;
    return user;
  }

  static fromJson(map: JsonMap): UserModel {
    const user = new UserModel();
    user.modelVersion = readInteger(map, "model_version");
    user.uid = readText(map, "uid");
    user.email = readText(map, "email");
    user.image = readText(map, "image");
    user.name = readText(map, "name");
    user.providerIds = readTexts(map, "providerIds");
    user.dbVersion = readInteger(map, "dbVersion");
    user.active = readTruth(map, "active", true);
    user.uploader = readText(map, "uploader");
    user.forceReuploadDb = readTruth(map, "force_reupload_db");
    user.timezoneName = readText(map, "timezone_name");
    user.timezoneOffset = readInteger(map, "timezone_offset");
    user.localeName = readText(map, "locale_name");
    user.readBase(map);
    return user;
  }

  toJson(): JsonMap {
    return {
      model_version: this.modelVersion,
      uid: this.uid,
      email: this.email,
      image: this.image,
      name: this.name,
      providerIds: this.providerIds,
      dbVersion: this.dbVersion,
      active: this.active,
      uploader: this.uploader,
      force_reupload_db: this.forceReuploadDb,
      timezone_name: this.timezoneName,
      timezone_offset: this.timezoneOffset,
      locale_name: this.localeName,
      ...this.baseJson(),
    };
  }
}
