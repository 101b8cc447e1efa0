/*
 * Puts the use cases together by hand from one storage and one file store. Those that others
 * depend on are built first as constants and handed on, so that a group of use cases works through
 * the same instance; the rest are built directly in the returned object. Each call makes a new
 * set, so the caller should keep the one it gets.
 */
import type { FileStore } from "@/platform/FileStore";
import { AddBookUseCase } from "./books/AddBookUseCase";
import { AttachSeriesToBooksUseCase } from "./books/AttachSeriesToBooksUseCase";
import { BookEventStreamSwitch } from "./books/BookEventStreamSwitch";
import { CountBooksUseCase } from "./books/CountBooksUseCase";
import { DeleteBooksUseCase } from "./books/DeleteBooksUseCase";
import { DeleteBookUseCase } from "./books/DeleteBookUseCase";
import { FindBookWithSeriesNumberUseCase } from "./books/FindBookWithSeriesNumberUseCase";
import { GetBookByKeyUseCase } from "./books/GetBookByKeyUseCase";
import { GetBooksToReturnUseCase } from "./books/GetBooksToReturnUseCase";
import { GetBooksUseCase } from "./books/GetBooksUseCase";
import { RefreshReturnDueDatesUseCase } from "./books/RefreshReturnDueDatesUseCase";
import { TouchBookGroupsUseCase } from "./books/TouchBookGroupsUseCase";
import { UpdateBookUseCase } from "./books/UpdateBookUseCase";
import {
  AddCollectionUseCase,
  DeleteCollectionUseCase,
  UpdateCollectionUseCase,
} from "./groups/collectionUseCases";
import { CollectionsWithBooksUseCase, SeriesWithBooksUseCase } from "./groups/GroupsWithBooksUseCase";
import {
  AddSeriesUseCase,
  DeleteSeriesUseCase,
  FindSeriesByNameUseCase,
  UpdateSeriesUseCase,
} from "./groups/seriesUseCases";
import { MergeDuplicateTagsUseCase } from "./names/MergeDuplicateTagsUseCase";
import { RebuildCreatorsUseCase, RebuildPublishersUseCase, RebuildTagsUseCase } from "./names/rebuildNames";
import { TagDeltaHandler } from "./names/TagDeltaHandler";
import { RemoveTagUseCase, RenameTagUseCase } from "./names/tagUseCases";
import { DeleteNoteUseCase } from "./notes/DeleteNoteUseCase";
import { GetNotesUseCase } from "./notes/GetNotesUseCase";
import { AddNoteUseCase, CountNotesUseCase, UpdateNoteUseCase } from "./notes/noteUseCases";
import type { Storage } from "./openStorage";
import { ReopenAllReposUseCase } from "./ReopenAllReposUseCase";

/** What the app does with stored records, one use case each. */
export function recordUseCases(storage: Storage, files: FileStore) {
  // These are the storage's own repository objects, so whoever listens to tags.changes or
  // tags.renamed there also hears what the use cases do here.
  const { books, notes, collections, series, tags, publishers, preferences, main, delta } = storage;
  const { authors, translators, illustrators, narrators } = storage;

  // Shared by getBooks and getBookByKey, so one book and a list of books get their series in the
  // same way.
  const attachSeries = new AttachSeriesToBooksUseCase(series);
  // Needed by adding, updating and deleting a book, and so made before all three.
  const touchBookGroups = new TouchBookGroupsUseCase(collections, series);
  // Also handed to refreshReturnDueDates, which gets this same instance and not one of its own.
  const updateBook = new UpdateBookUseCase(books, touchBookGroups);
  // Both arguments are given, so the constructor's locate defaults are not evaluated and no
  // located service takes the place of this storage's.
  const deleteNote = new DeleteNoteUseCase(notes, files);
  // Handed to deleteBooks too, and therefore a constant instead of an entry made in place.
  const deleteBook = new DeleteBookUseCase(books, notes, touchBookGroups, files);
  // One switch for renaming and removing, and the same one is returned. A listener on the returned
  // bookEvents hears the pause and the restart around either; with a switch for each use case it
  // would miss them.
  const bookEvents = new BookEventStreamSwitch();
  // tagDeltaHandler receives this instance and removeTag below, so a tag change from another
  // device pauses the same event stream as one made here.
  const renameTag = new RenameTagUseCase(books, tags, bookEvents);
  const removeTag = new RemoveTagUseCase(books, tags, bookEvents);
  const rebuildTags = new RebuildTagsUseCase(books, tags, preferences);
  const rebuildCreators = new RebuildCreatorsUseCase(books, authors, translators, illustrators, narrators);
  const rebuildPublishers = new RebuildPublishersUseCase(books, publishers);
  // The spread objects take their keys from the constants above, so renaming a constant also
  // renames the property that callers use.
  return {
    ...{ attachSeries, touchBookGroups, updateBook, deleteNote, bookEvents },
    ...{ renameTag, removeTag, rebuildTags, rebuildCreators, rebuildPublishers },
    mergeDuplicateTags: new MergeDuplicateTagsUseCase(tags),
    getBooks: new GetBooksUseCase(books, attachSeries),
    getBookByKey: new GetBookByKeyUseCase(books, attachSeries),
    countBooks: new CountBooksUseCase(books),
    addBook: new AddBookUseCase(books, touchBookGroups),
    deleteBook,
    deleteBooks: new DeleteBooksUseCase(books, deleteBook),
    getBooksToReturn: new GetBooksToReturnUseCase(books),
    refreshReturnDueDates: new RefreshReturnDueDatesUseCase(books, updateBook),
    addCollection: new AddCollectionUseCase(collections),
    updateCollection: new UpdateCollectionUseCase(collections),
    deleteCollection: new DeleteCollectionUseCase(collections, books),
    collectionsWithBooks: new CollectionsWithBooksUseCase(collections, books),
    addSeries: new AddSeriesUseCase(series),
    findSeriesByName: new FindSeriesByNameUseCase(series),
    findBookWithSeriesNumber: new FindBookWithSeriesNumberUseCase(books),
    updateSeries: new UpdateSeriesUseCase(series),
    deleteSeries: new DeleteSeriesUseCase(series, books),
    seriesWithBooks: new SeriesWithBooksUseCase(series, books),
    getNotes: new GetNotesUseCase(notes, books),
    addNote: new AddNoteUseCase(notes),
    updateNote: new UpdateNoteUseCase(notes),
    countNotes: new CountNotesUseCase(notes),
    tagDeltaHandler: new TagDeltaHandler(renameTag, removeTag),
    reopenAllRepos: new ReopenAllReposUseCase(main, delta, rebuildTags, rebuildCreators, rebuildPublishers),
  };
}
