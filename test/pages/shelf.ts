/*
 * Starts the app with a shelf of sample books and hands tests the means to drive and time the list
 * of all books. The services open before anything is rendered, since the members of parts look up
 * their stores through the locator when they are called. The global is set last, so a test that
 * waits for it finds the list's screen already loaded. From then on a test fills the store, picks
 * a layout, and opens or times the list.
 */
import { createElement } from "react";
import { createRoot } from "react-dom/client";
import { AppRoot } from "@/app/AppRoot";
import { openServices } from "@/app/openServices";
import { screens } from "@/app/screens";
import { BookModel } from "@/model/books/BookModel";
import type { BooksLayout } from "@/model/settings/settingsOptions";
import { AppTab } from "@/platform/AppTab";
import { FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { BookRepo } from "@/storage/books/BookRepo";
import { preloadScreens, pushPage, registerScreens } from "@/ui/navigation/navigator";
import "@/ui/theme/tokens.css";
import { paintCovers } from "../sample/paintCovers";
import { sampleShelf } from "../sample/sampleShelf";

/** The list of all books, with as many as a test likes, on an empty first page. */
const parts = {
  BookModel,

  async fill(count: number): Promise<void> {
    const { books } = sampleShelf({ books: count, notes: 0 });
    const painted = books.slice(0, 60);
    await paintCovers(painted, locate(FileStore));
    // Painting stops at 60 covers, and later books take those images in turn: book 60 gets the
    // image of book 0, book 125 that of book 5. With fewer than 60 books the remainder is the
    // index itself, so it stays within painted.
    for (const [index, { value }] of books.entries()) value.image = painted[index % 60]!.value.image;
    await locate(BookRepo).clear({ delta: null, notify: false });
    await locate(BookRepo).putAll(books, { delta: null, notify: false });
  },

  async choose(layout: BooksLayout): Promise<void> {
    const bloc = locate(SettingsBloc);
    bloc.change((settings) => {
      settings.allBooksLayout = layout;
    });
    await bloc.update();
  },

  open(): void {
    void pushPage("book_all_list");
  },

  /** Milliseconds from the tap that opens the list until the first covers are on the screen. */
  async timeToCovers(): Promise<number> {
    await nextFrame();
    const start = performance.now();
    parts.open();
    // This collection is live, so the loop also sees images that are added after this line.
    const covers = document.getElementsByTagName("img");
    while (![...covers].some(({ complete }) => complete)) await nextFrame();
    return performance.now() - start;
  },

  /** The milliseconds of every frame from now on. */
  watchFrames(): number[] {
    const frames: number[] = [];
    const look = async (last: number) => {
      const now = await nextFrame();
      // The first entry runs from the call to the next frame, so it is no full frame. The array is
      // returned empty and goes on growing.
      frames.push(now - last);
      void look(now);
    };
    void look(performance.now());
    return frames;
  },

  get books(): BookRepo {
    return locate(BookRepo);
  },
};

const nextFrame = () => new Promise<number>((painted) => requestAnimationFrame(painted));

declare global {
  /** What tests reach from outside the page. */
  var shelfPage: typeof parts;
}

async function start(): Promise<void> {
  const tab = AppTab.open();
  registerScreens(screens);
  await openServices(tab);
  // timeToCovers takes any image in the document for a cover, so the page beneath the list has to
  // be one without images.
  void pushPage("web_view_privacy", { title: "", address: "about:blank" });
  createRoot(document.getElementById("root")!).render(createElement(AppRoot, { tab }));
  await preloadScreens(["book_all_list"]);
  globalThis.shelfPage = parts;
}

void start();
