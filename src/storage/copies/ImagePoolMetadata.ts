import { type JsonMap, readMap } from "@/model/JsonMap";

/** Which pictures each copy needs, and how many copies need each picture: it is kept once for all of them. */
export class ImagePoolMetadata {
  constructor(
    readonly backups: Map<string, string[]> = new Map(),
    readonly images: Map<string, number> = new Map(),
  ) {}

  static fromJson(map: JsonMap): ImagePoolMetadata {
    const entries = (name: string) => new Map(Object.entries(map[name] == null ? {} : readMap(map, name)));
    return new ImagePoolMetadata(entries("backups"), entries("images"));
  }

  toJson(): JsonMap {
    return { backups: Object.fromEntries(this.backups), images: Object.fromEntries(this.images) };
  }

  /** Answers with the pictures that no copy has yet. One that is there already keeps those that it has. */
  addBackup(name: string, paths: readonly string[]): string[] {
    const known = new Set(this.backups.get(name));
    const added = paths.filter((path) => !known.has(path));
    this.backups.set(name, [...known, ...added]);
    const fresh = added.filter((path) => !this.images.has(path));
    for (const path of added) this.images.set(path, (this.images.get(path) ?? 0) + 1);
    return fresh;
  }

  /** Answers with the pictures that no copy needs any more. */
  releaseBackup(name: string): string[] {
    const paths = this.backups.get(name) ?? [];
    this.backups.delete(name);
    return paths.filter((path) => {
      const count = (this.images.get(path) ?? 0) - 1;
      if (count > 0) this.images.set(path, count);
      else this.images.delete(path);
      return count <= 0;
    });
  }
}
