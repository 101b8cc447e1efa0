export type RecordKey = string | number;

/** A stored record with its key. Two of them are the same record when their keys are equal. */
export class KeyedRecord<K extends RecordKey, T> {
  constructor(
    readonly key: K,
    readonly value: T,
  ) {}

  equals(other: KeyedRecord<K, unknown>): boolean {
    return this.key === other.key;
  }

  copyWith(value: T = this.value): KeyedRecord<K, T> {
    return new KeyedRecord(this.key, value);
  }
}
