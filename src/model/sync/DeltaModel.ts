import { isJsonMap, type JsonMap, readInteger, readRecords, readTextOrNull, readTruth } from "../JsonMap";
import { ImageOperationModel } from "./ImageOperationModel";

/** The kinds of records that travel between devices. */
export type DeltaType = "book" | "note" | "collection" | "series" | "goal" | "yearlyGoal" | "tag";
type DeltaMethod = "add" | "update" | "set" | "delete";

interface DeltaOptions {
  type?: DeltaType;
  modelKey?: string;
  modelVersion?: number;
  imageOperations?: ImageOperationModel[];
}

/** One change of a record, on its way from the device that made it to the reader's other devices. */
export class DeltaModel {
  /** The device that made the change; the store fills it in. */
  did: string | null = null;
  /** Another device may be newer than this one, so these two can hold more than this version knows. */
  type: DeltaType | (string & {}) | null;
  method: DeltaMethod | (string & {}) | null;
  modelKey: string | null;
  modelVersion: number;
  createdAt = Date.now();
  uploadedAt = 0;
  data: JsonMap;
  imageOperations: ImageOperationModel[];

  // Known to this device only.
  attemptCount = 0;
  lastError: string | null = null;
  lastAttemptAt = 0;
  quarantined = false;
  dataUploaded = false;
  /** It may have reached the account without its pictures, whatever became of the answer. They follow by a change of their own. */
  imagesFollow = false;

  constructor(data: JsonMap, method: DeltaMethod | null, options: DeltaOptions = {}) {
    this.data = data;
    this.method = method;
    this.type = options.type ?? null;
    this.modelKey = options.modelKey ?? null;
    this.modelVersion = options.modelVersion ?? 0;
    this.imageOperations = options.imageOperations ?? [];
  }

  static add(data: JsonMap, modelVersion: number, imageOperations: ImageOperationModel[] = []): DeltaModel {
    return new DeltaModel(data, "add", { modelVersion, imageOperations });
  }

  /** `data` is the difference of the record's maps. */
  static update(
    data: JsonMap,
    modelVersion: number,
    imageOperations: ImageOperationModel[] = [],
  ): DeltaModel {
    return new DeltaModel(data, "update", { modelVersion, imageOperations });
  }

  static delete(
    modelVersion: number,
    data: JsonMap = {},
    imageOperations: ImageOperationModel[] = [],
  ): DeltaModel {
    return new DeltaModel(data, "delete", { modelVersion, imageOperations });
  }

  /** Reads the form of the cloud and that of this device. */
  static fromJson(map: JsonMap): DeltaModel {
    if (!isJsonMap(map.data)) throw new TypeError('"data" is not a map');
    for (const key of ["model_version", "created_at"]) {
      if (!Number.isInteger(map[key])) throw new TypeError(`"${key}" is not an integer`);
    }
    const delta = new DeltaModel({ ...map.data }, null);
    delta.did = readTextOrNull(map, "did");
    delta.type = readTextOrNull(map, "type");
    delta.modelKey = readTextOrNull(map, "model_key");
    delta.modelVersion = map.model_version;
    delta.createdAt = map.created_at;
    delta.uploadedAt = readUploadTime(map.uploaded_at);
    delta.method = readTextOrNull(map, "method");
    delta.imageOperations = readRecords(map, "image_operations", ImageOperationModel.fromJson);
    delta.attemptCount = readInteger(map, "attemptCount");
    delta.lastError = readTextOrNull(map, "lastError");
    delta.lastAttemptAt = readInteger(map, "lastAttemptAt");
    delta.quarantined = readTruth(map, "quarantined");
    delta.dataUploaded = readTruth(map, "dataUploaded");
    delta.imagesFollow = readTruth(map, "imagesFollow");
    return delta;
  }

  /** The key in every store of changes and in the cloud; there is none before `did` is set. */
  get docId(): string {
    return `${this.createdAt}-${this.did}`;
  }

  /** The same for all changes of one record. */
  get groupKey(): string {
    return `${this.type}_${this.modelKey}`;
  }

  get isWaiting(): boolean {
    return !this.quarantined && !this.dataUploaded;
  }

  /** The form of the cloud. */
  toJson(): JsonMap {
    return {
      did: this.did,
      type: this.type,
      model_key: this.modelKey,
      model_version: this.modelVersion,
      created_at: this.createdAt,
      uploaded_at: this.uploadedAt,
      method: this.method,
      data: this.data,
      image_operations: this.imageOperations.map((operation) => operation.toJson()),
    };
  }

  /** The form of this device, which also remembers how the upload went. */
  toLocalJson(): JsonMap {
    const { attemptCount, lastError, lastAttemptAt, quarantined, dataUploaded, imagesFollow } = this;
    const upload = { attemptCount, lastError, lastAttemptAt, quarantined, dataUploaded, imagesFollow };
    return { ...this.toJson(), ...upload };
  }
}

/** Each record's changes, in the order in which they came. */
export function groupDeltasByRecord(deltas: readonly DeltaModel[]): Map<string, DeltaModel[]> {
  const groups = new Map<string, DeltaModel[]>();
  for (const delta of deltas) {
    const group = groups.get(delta.groupKey);
    if (group) group.push(delta);
    else groups.set(delta.groupKey, [delta]);
  }
  return groups;
}

/** The cloud tells a time in seconds and nanoseconds, this device in milliseconds. */
function readUploadTime(value: unknown): number {
  if (Number.isInteger(value)) return value as number;
  if (!isJsonMap(value)) return 0;
  const { seconds, nanoseconds } = value;
  if (!Number.isInteger(seconds) || !Number.isInteger(nanoseconds)) return 0;
  return seconds * 1000 + Math.trunc(nanoseconds / 1_000_000);
}
