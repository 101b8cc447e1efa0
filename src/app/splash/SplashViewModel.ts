import { FileStore, temporaryPath } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { AppLock } from "@/settings/lock/AppLock";
import { UserBloc } from "@/state/UserBloc";
import { ViewModel } from "@/state/ViewModel";
import { CalcStreakCachesUseCase } from "@/storage/books/CalcStreakCachesUseCase";
import { deleteDanglingImages } from "@/storage/copies/deleteDanglingImages";
import { findOlderDatabase } from "@/storage/copies/olderDatabase";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { DeltaRepo } from "@/storage/sync/DeltaRepo";
import type { TextKey } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { askForAppUpdate, isAppUpdateRequired } from "../appUpdate";
import { loadRemoteConfig } from "../loadRemoteConfig";
import { upgradeRecords } from "../upgrades/upgradeRecords";
import { chooseOcrCamera } from "./chooseOcrCamera";
import { rebuildNameLists } from "./rebuildNameLists";
import { setAnalyticsUserProperties } from "./setAnalyticsUserProperties";

type SplashDestination = "gotoHowToUse" | "gotoNext";

interface SplashState {
  /** Null while the steps run. */
  destination: SplashDestination | null;
  /** From 0 to 100. */
  progress: number;
  text: string;
  /** Why the app can't be opened. */
  failure?: unknown;
}

const SHORTEST_MS = 1000;
const LAST_LOOK_MS = 1000;

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

/** What has to be done before the shelf is opened. */
export class SplashViewModel extends ViewModel<SplashState> {
  /** `services` is done when everything can be located. */
  constructor(private readonly services: Promise<void>) {
    super({ destination: null, progress: 0, text: "" });
  }

  override start(): void {
    // Whoever opens the services tells the reader when that fails.
    this.services.then(
      () => this.run().catch((failure) => this.setState({ failure })),
      () => {},
    );
  }

  async run(): Promise<void> {
    if (!this.isActive) return;
    await loadRemoteConfig();
    if (isAppUpdateRequired()) return askForAppUpdate();
    // The reader can enter his code meanwhile.
    await Promise.all([locate(AppLock).hasLockNumbers(), this.getReady()]);
    await this.finish();
  }

  /** The reader as this device knew him, and as he is now: his other devices may have new data for this one. */
  known: Awaited<ReturnType<UserBloc["load"]>> = { before: null, after: null };

  private async getReady(): Promise<void> {
    const shortest = wait(SHORTEST_MS);
    await this.prepare();
    await shortest;
    this.show(100, "splash.complete");
    await wait(LAST_LOOK_MS);
  }

  /** Features add their steps where they belong. */
  private async prepare(): Promise<void> {
    await this.step(10, "splash.start", async () => {
      await this.takeOverOlderDatabase();
      await chooseOcrCamera();
      for await (const { kind, fraction } of upgradeRecords()) {
        this.show(fraction * 10 + 35, `splash.version.${kind}`);
      }
    });
    await this.step(50, "splash.bookShelf", async () => {
      const user = locate(UserBloc);
      this.known = await user.load();
      // They would pile up: without an account there is nobody to send them to.
      if (!user.isSignedIn) await locate(DeltaRepo).removeUploading("");
    });
    await this.step(70, "splash.file", async () => {
      await deleteDanglingImages();
      const files = locate(FileStore);
      for (const folder of ["export", "custom_theme"]) await files.remove(`${temporaryPath}/${folder}`);
    });
    await this.step(80, "splash.stat", rebuildNameLists);
    await this.step(85, "splash.stat", () => locate(CalcStreakCachesUseCase).call());
    await this.step(90, "splash.readyToOpen", setAnalyticsUserProperties);
  }

  private async takeOverOlderDatabase(): Promise<void> {
    const database = await findOlderDatabase();
    if (!database) return;
    const { MigrateLegacyDbUseCase } = await import("@/storage/copies/MigrateLegacyDbUseCase");
    const text = translate("splash.start");
    await locate(MigrateLegacyDbUseCase).call(database, (share) =>
      this.setState({ progress: share * 20 + 10, text: `${text}(${Math.floor(share * 100)}%)` }),
    );
  }

  /** A step that fails takes no other along. */
  private async step(progress: number, text: TextKey, work: () => Promise<void>): Promise<void> {
    this.show(progress, text);
    try {
      await work();
    } catch (error) {
      logError(`The start goes on without all of "${text}"`, error);
    }
  }

  private async finish(): Promise<void> {
    // The app may have been started anew meanwhile.
    if (!this.isActive) return;
    const preferences = locate(PreferencesRepo);
    const knowsHowToUse = (await preferences.getBool("read_how_to_use")) || locate(UserBloc).isSignedIn;
    this.setState({ destination: knowsHowToUse ? "gotoNext" : "gotoHowToUse" });
    // On a full disk the guide comes again, and nothing worse.
    await preferences
      .setBool("read_how_to_use", true)
      .catch((error) => logError("That the guide was shown can't be stored", error));
  }

  private show(progress: number, textKey: TextKey): void {
    this.setState({ progress, text: translate(textKey) });
  }
}
