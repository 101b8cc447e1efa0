import { VersionModel } from "@/model/VersionModel";
import { locate } from "@/platform/locator";
import { logDebug, logError } from "@/platform/log";
import { CalcStreakCachesUseCase } from "@/storage/books/CalcStreakCachesUseCase";
import { VersionRepo } from "@/storage/single/VersionRepo";
import { BOOK_VERSION, upgradeBooks } from "@/storage/upgrades/upgradeBooks";
import { upgradeCollections, upgradeTags } from "@/storage/upgrades/upgradeGroups";
import { NOTE_VERSION, upgradeNotes } from "@/storage/upgrades/upgradeNotes";
import type { TextKeyIn } from "@/text/textKeys";
import { upgradeSettings } from "./upgradeSettings";

interface Upgrade {
  /** Names the text that is shown meanwhile. */
  kind: TextKeyIn<"splash.version">;
  field: keyof VersionModel & string;
  /** The version that the records have afterwards. */
  version: number;
  /** How much of all upgrades is done when this one begins, as the reader is shown it. */
  fraction: number;
  run: (fromVersion: number) => Promise<void>;
}

const upgrades: Upgrade[] = [
  { kind: "book", field: "book", version: BOOK_VERSION, fraction: 0.2, run: upgradeBooks },
  { kind: "note", field: "note", version: NOTE_VERSION, fraction: 0.4, run: upgradeNotes },
  { kind: "tag", field: "tag", version: 1, fraction: 0.6, run: upgradeTags },
  { kind: "settings", field: "user", version: 12, fraction: 0.8, run: upgradeSettings },
  { kind: "collection", field: "collection", version: 1, fraction: 0.9, run: upgradeCollections },
  {
    kind: "streakCache",
    field: "streakCache",
    version: 1,
    fraction: 1,
    run: () => locate(CalcStreakCachesUseCase).call(),
  },
];

/** Brings the records that older versions stored into their present form, one kind after the other. */
export async function* upgradeRecords(): AsyncGenerator<Pick<Upgrade, "kind" | "fraction">> {
  yield { kind: "initial", fraction: 0.1 };
  const versions = locate(VersionRepo);
  const stored = (await versions.get()) ?? new VersionModel();
  for (const { kind, field, version, fraction, run } of upgrades) {
    yield { kind, fraction };
    const before = stored[field] as number;
    if (before >= version) continue;
    logDebug(`Updating ${kind} model (${before} -> ${version})`);
    try {
      await run(before);
      Object.assign(stored, { [field]: version });
      await versions.save(stored);
    } catch (error) {
      // The next start tries it again.
      logError(`The ${kind} model could not be updated`, error);
    }
  }
}
