import { bookFormUseCases } from "@/books/form/bookFormUseCases";
import { AuthService } from "@/cloud/AuthService";
import { AppTab } from "@/platform/AppTab";
import { ConnectivityService } from "@/platform/ConnectivityService";
import { FileStore } from "@/platform/FileStore";
import { locate, register, registerAll } from "@/platform/locator";
import { openPreferences } from "@/platform/preferences";
import { SaveReadSessionUseCase } from "@/reading/session/SaveReadSessionUseCase";
import { readingUseCases } from "@/reading/steps/readingUseCases";
import { AppLock } from "@/settings/lock/AppLock";
import { LockKeys } from "@/settings/lock/LockKeys";
import { BooksToReturnBloc } from "@/state/BooksToReturnBloc";
import { CreatorBloc } from "@/state/CreatorBloc";
import { AppEventBus, ReadSessionEventBus, TutorialEventBus, UiEventBus } from "@/state/eventBuses";
import { PublisherBloc } from "@/state/PublisherBloc";
import { SettingsBloc } from "@/state/SettingsBloc";
import { TagBloc } from "@/state/TagBloc";
import { ThemeBloc } from "@/state/ThemeBloc";
import { UserBloc } from "@/state/UserBloc";
import { openStorage } from "@/storage/openStorage";
import { recordUseCases } from "@/storage/recordUseCases";

/** Everything that the app looks up by its class (`locate`), and how it is made when it is first asked for. */
export async function registerServices(tab: AppTab): Promise<void> {
  const files = new FileStore();
  const storage = openStorage(tab.databases.open, await openPreferences(tab.databases));
  const useCases = recordUseCases(storage, files);
  registerAll(storage);
  registerAll(useCases);

  register(AppTab, () => tab);
  register(FileStore, () => files);
  register(ConnectivityService, () => new ConnectivityService());
  register(AuthService, () => new AuthService());

  register(LockKeys, () => new LockKeys(storage.preferences));
  register(AppLock, () => new AppLock(locate(LockKeys)));

  register(AppEventBus, () => new AppEventBus());
  register(UiEventBus, () => new UiEventBus());
  register(ReadSessionEventBus, () => new ReadSessionEventBus());
  register(TutorialEventBus, () => new TutorialEventBus());

  const reading = readingUseCases(storage, useCases, files, locate(ReadSessionEventBus), locate(AppEventBus));
  registerAll(reading);
  const { changeReadings } = reading;
  registerAll(bookFormUseCases(storage, useCases, changeReadings, files));
  register(
    SaveReadSessionUseCase,
    () =>
      new SaveReadSessionUseCase(
        changeReadings,
        useCases.updateBook,
        storage.timerRecord,
        locate(AppEventBus),
        locate(SettingsBloc),
      ),
  );

  const { books, tags, publishers } = storage;
  const { bookEvents, mergeDuplicateTags, refreshReturnDueDates, getBooksToReturn } = useCases;
  register(SettingsBloc, () => new SettingsBloc(storage.settings));
  register(ThemeBloc, () => new ThemeBloc(locate(SettingsBloc)));
  register(UserBloc, () => new UserBloc(locate(AuthService), storage.user));
  register(TagBloc, () => new TagBloc(books, tags, mergeDuplicateTags, bookEvents));
  register(CreatorBloc, () => new CreatorBloc(books, storage, bookEvents));
  register(PublisherBloc, () => new PublisherBloc(books, publishers));
  register(
    BooksToReturnBloc,
    () =>
      new BooksToReturnBloc(books, refreshReturnDueDates, getBooksToReturn, locate(SettingsBloc), bookEvents),
  );
}

/** These follow the books from the start on, whether a page asks for them or not. */
export const stateHolders = [TagBloc, CreatorBloc, PublisherBloc];
