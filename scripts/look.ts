import { mkdtempSync, readFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { Locator } from "playwright-core";
import { themePresetKeys } from "../src/model/settings/ThemeModel.ts";
import { answerOfOpenLibrary } from "../src/search/testing/openLibrary.ts";
import { supportedAppLanguages } from "../src/text/languages.ts";
import { openBrowser, stayInNovember } from "../test/browser.ts";
import { startPage } from "../test/page.ts";

/**
 * Saves pictures of the main screens with a sample shelf, and of the shared elements.
 * `npm run look -- "timer|^book" dark` takes only those that have all of these patterns in their names;
 * `npm run look -- ko ja` takes the main screens in these languages, from top to bottom. A size such as `320x568` takes
 * them on a screen of that size, and `large` with text one and a half times as large.
 */

/** What is tapped, one after the other, to get from the home page to each screen; "type" fills the search field. */
const SCREENS: Record<string, string[]> = {
  home: [],
  "home settings": ["Your home page"],
  "finished books": ["Finished books"],
  "all books": ["All books"],
  "list settings": ["All books", "How all books are shown"],
  "list order": ["All books", "Sort by"],
  search: ["All books", "Search this list"],
  "reading now": ["You are reading"],
  "books not started": ["Show all: Not started yet"],
  "book draw": ["Show all: Not started yet", "Can’t decide what to read?"],
  "wish list": ["Wish list"],
  "bought books": ["Bought books"],
  "book calendar": ["Book calendar"],
  "book calendar settings": ["Book calendar", "Calendar settings"],
  collections: ["Show all: Collections"],
  collection: ["Summer reading"],
  "all series": ["Show all: Series"],
  series: ["Harbour Lights"],
  book: ["Reading the Harbour"],
  dialog: ["Reading the Harbour", "More", "Delete the book"],
  "book menu": ["Reading the Harbour", "More"],
  "add menu": ["Add a book"],
  "new book": ["Add a book", "Type it in"],
  "book search": ["Add a book", "Find it online", "type harbour"],
  "cover search": ["Add a book", "Type it in", "Choose a cover", "Search online", "type tide"],
  "search settings": ["You and your settings", "Finding new books"],
  "a day": ["Reading days"],
  "what counts": ["Reading days", "What counts"],
  "the years": ["Year by year"],
  "books of a year by length": ["Year by year", "Pages"],
  "books of a year by author": ["Year by year", "Authors"],
  "books of a year by stars": ["Year by year", "Stars on average"],
  "reading time": ["Year by year", "Reading time"],
  "bought in a year": ["Year by year", "Bought books"],
  "bought in a year by shop": ["Year by year", "Bought books", "Spending by shop"],
  "borrowed in a year": ["Year by year", "Borrowed books"],
  "year in review": ["2025", "Next", "Next", "Next"],
  tags: ["Tags"],
  "tag search": ["Tags", "Search"],
  "books of a tag": ["Tags", "#travel"],
  "tags beside a tag": ["Tags", "#travel", "Often used together"],
  streak: ["Reading streak"],
  "streak settings": ["Reading streak", "How streaks are counted"],
  "daily goal": ["Reading days", "Goal: ", "Change the daily goal"],
  notes: ["Notes"],
  "liked notes": ["Notes", "Liked notes"],
  "sharing a note": ["Notes", "Share as a picture"],
  settings: ["You and your settings"],
  "signing in": ["Your profile"],
  "signing in by e-mail": ["Your profile", "Sign in with email"],
  "signing up by e-mail": ["Your profile", "Create an account", "Sign up with email"],
  themes: ["You and your settings", "Colours"],
  "own theme": ["You and your settings", "Colours", "Add a theme", "Make your own"],
  "form settings": ["You and your settings", "Book form"],
  "timer settings": ["You and your settings", "Reading timer"],
  "note font": ["You and your settings", "Font"],
  "note background": ["You and your settings", "Background of shared notes"],
  language: ["You and your settings", "Language"],
  licences: ["You and your settings", "Open-source licences"],
  "app lock": ["You and your settings", "App lock"],
  "books from elsewhere": ["You and your settings", "Import books"],
  export: ["You and your settings", "Save as a file"],
  backups: ["You and your settings", "Backups"],
  "backup settings": ["You and your settings", "Backups", "Automatic backups", "Backup reminders"],
  "backup from a file": ["You and your settings", "Import books", "A Verolind backup"],
  "safety copies": ["You and your settings", "Data rescue", "Safety copies"],
  "merging libraries": ["You and your settings", "Data rescue", "Merge two libraries"],
  guide: ["You and your settings", "What you can do here"],
  "random notes": ["Notes", "Leaf through"],
  "writing a note": ["Write a note", "Type it in"],
  "saving a session": ["Log a reading session"],
  // The timer asks before it is left, so it comes last.
  timer: ["Reading timer"],
};

/** These are also taken in every theme. */
const IN_ALL_THEMES = ["home", "book", "dialog"];

/** These are taken in a language. */
const IN_ALL_LANGUAGES = [
  "home",
  "finished books",
  "book",
  "dialog",
  "add menu",
  "new book",
  "year in review",
  "streak",
  "notes",
  "settings",
  "writing a note",
  "timer",
];

const LOOKS = [
  { look: "light", theme: "light", language: "en" },
  { look: "dark", theme: "dark", language: "en" },
  { look: "light rtl", theme: "light", language: "ar" },
  { look: "dark rtl", theme: "dark", language: "ar" },
  ...themePresetKeys
    .filter((theme) => !["light", "dark"].includes(theme))
    .map((theme) => ({ look: theme, theme, language: "en" })),
];

const languages = process.argv.slice(2).filter((word) => supportedAppLanguages.includes(word));
const size = process.argv.find((word) => /^\d+x\d+$/.test(word));
const isLarge = process.argv.includes("large");
const words = process.argv.slice(2).filter((word) => ![...languages, size, "large"].includes(word));
const isWanted = (picture: string) => words.every((word) => new RegExp(word).test(picture));

const folder = mkdtempSync(join(tmpdir(), "verolind-look-"));
const pages = ["index.html", "test/pages/storage.html"];
const server = await startPage(languages.length > 0 ? pages : [...pages, "elements.html"]);
const browser = await openBrowser("", isLarge ? ["--blink-settings=defaultFontSize=24"] : []);
await stayInNovember(browser);
const page = await browser.newPage();
page.setDefaultTimeout(15_000);
await page.emulateMedia({ reducedMotion: "reduce" });
// The words stay English from right to left, too: for the taps, and for whoever looks.
if (languages.length === 0) await page.route("**/res/*/ar.json", (route) => route.fulfill({ status: 404 }));
// A book store that is always open.
await page.route("**/api/store", (route) => {
  const answer = answerOfOpenLibrary(route.request().postDataJSON().url);
  const told = encodeURIComponent(JSON.stringify({ status: 200, headers: {} }));
  return route.fulfill({ json: answer, headers: { "Store-Answer": told } });
});
await page.route("**/picture?*", (route) => route.fulfill({ path: "public/icon.png" }));

if (size) {
  const [width, height] = size.split("x").map(Number);
  await page.setViewportSize({ width: width!, height: height! });
}
const SCREEN = page.viewportSize()!;

/** What the reader can use now: the open page, or what lies over it. */
const top = page.locator(":is([role=main], [role=dialog]):not([inert])").last();
const mainPage = top.getByRole("navigation");

try {
  await openStorage();
  await page.evaluate(async () => {
    const { files, GoalModel, paintCovers, readingLife, storage } = storagePage;
    const life = { books: 420, notes: 60, years: 10, sittings: 1.3 };
    const { books, notes, collections, series } = readingLife(life);
    // The one that is opened below.
    books.find(({ value }) => value.statusList.includes("READING"))!.value.title = "Reading the Harbour";
    await storage.goals.addNew(new GoalModel({ condition: "page", goal: 40 }), { key: "daily_0" });
    await paintCovers(books, files);
    await storage.books.putAll(books, { delta: null });
    await storage.notes.putAll(notes, { delta: null });
    await storage.collections.putAll(collections, { delta: null });
    await storage.series.putAll(series, { delta: null });
    await storage.preferences.setBool("read_how_to_use", true);
    await storage.preferences.setBool("sign_in_request_enabled", false);
  });
  for (const language of languages) {
    await openApp("light", language);
    for (const name of IN_ALL_LANGUAGES.filter((name) => isWanted(name)))
      await takeScreen(`${language} ${name}`, SCREENS[name]!, language);
  }
  for (const { look, theme, language } of languages.length > 0 ? [] : LOOKS) {
    const isMain = ["light", "dark"].includes(theme);
    const screens = Object.entries(SCREENS).filter(
      ([name]) => isWanted(`${name} ${look}`) && (isMain || IN_ALL_THEMES.includes(name)),
    );
    if (screens.length > 0) await openApp(theme, language);
    for (const [name, taps] of screens) await takeScreen(`${name} ${look}`, taps);
    if (isMain) await takeElements(look, theme);
  }
} finally {
  await browser.close();
  await server.stop();
}
console.log(`The pictures are in ${folder}`);

async function openStorage(): Promise<void> {
  await page.goto(`${server.url}/test/pages/storage.html`);
  await page.waitForFunction(() => "storagePage" in globalThis);
}

async function openApp(theme: string, language: string): Promise<void> {
  await openStorage();
  await page.evaluate(
    async ({ theme, language }) => {
      const { SettingsModel, storage, ThemeModel } = storagePage;
      const settings = SettingsModel.defaults();
      await storage.settings.save(Object.assign(settings, { theme: ThemeModel.preset(theme), language }));
      await storage.timerRecord.clear();
    },
    { theme, language },
  );
  await page.goto(server.url);
  await mainPage.waitFor();
}

async function takeScreen(picture: string, taps: string[], language = "en"): Promise<void> {
  try {
    await goHome();
    for (const name of taps) {
      const [, typed] = /^type (.*)/.exec(name) ?? [];
      if (typed)
        await top
          .getByRole("searchbox")
          .fill(typed)
          .then(() => page.keyboard.press("Enter"));
      else await (await findButton(language, name)).click();
      // By then what opens is the top.
      await page.waitForTimeout(300);
    }
    await page.mouse.move(0, 0);
    // Covers and words come in gently.
    await page.waitForTimeout(700);
    if (languages.length > 0) await showWhole();
    await page.screenshot({ path: join(folder, `${picture}.png`) });
    await page.setViewportSize(SCREEN);
  } catch (error) {
    console.error(`No picture of "${picture}": ${error}`);
    process.exitCode = 1;
  }
}

/** The button that has this English name, in the app's present language; what is no text of the app keeps its name. */
async function findButton(language: string, name: string): Promise<Locator> {
  const button = (name: string | RegExp) =>
    top.getByRole("button", { name }).or(top.getByTitle(name)).filter({ visible: true }).first();
  const table = (code: string) => JSON.parse(readFileSync(`public/res/langs/${code}.json`, "utf8"));
  const [english, own] = [table("en"), table(language)];
  const keys = Object.keys(english).filter((key) => english[key] === name && own[key]);
  if (language === "en" || keys.length === 0) return button(name);
  const names = keys.map((key) => own[key].replace(/[.?()]/g, "\\$&")).join("|");
  const exact = button(new RegExp(`^(${names})$`));
  return (await exact.isVisible()) ? exact : button(new RegExp(`^(${names})`));
}

/** Makes the phone as long as what it shows. */
async function showWhole(): Promise<void> {
  const hidden = await top.evaluate((shown) =>
    Math.max(...[shown, ...shown.querySelectorAll("*")].map((each) => each.scrollHeight - each.clientHeight)),
  );
  await page.setViewportSize({ ...SCREEN, height: Math.min(SCREEN.height + hidden, 4000) });
  await page.waitForTimeout(300);
}

async function goHome(): Promise<void> {
  for (let i = 0; i < 5 && !(await mainPage.isVisible()); i++) await page.keyboard.press("Escape");
  if (!(await mainPage.isVisible())) await page.goto(server.url);
  await mainPage.getByRole("button").first().click();
}

async function takeElements(look: string, theme: string): Promise<void> {
  await page.goto(`${server.url}/elements.html?theme=${theme}&dir=${look.includes("rtl") ? "rtl" : "ltr"}`);
  await page.locator("[data-demo]").first().waitFor();
  for (const element of await page.locator("[data-demo]").all()) {
    const picture = `element ${await element.getAttribute("data-demo")} ${look}`;
    if (isWanted(picture)) await element.screenshot({ path: join(folder, `${picture}.png`) });
  }
}
