/*
 * Drives a real browser to check that databases, preferences and files outlast killed browsers,
 * reloads, changes of tab and refused writes. One server serves the whole run, while each test has
 * a fresh profile folder and opens its browser itself. A typical test lets writeOn store numbers
 * in the background, disturbs the page, and compares what readStored finds with what was answered
 * before. Functions given to evaluate run inside the page, so they see the page's testPage and
 * their arguments, but no variables of the test.
 */
import { spawnSync } from "node:child_process";
import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { BrowserContext, Page } from "playwright-core";
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from "vitest";
import type { RunningApp } from "./app";
import { killBrowser, openBrowser } from "./browser";
import { startPage } from "./page";

let server: RunningApp;
let address: string;
let folder: string;
/**
 * Each test assigns this itself, because some open a browser twice on one folder or prepare the
 * folder first. afterEach closes the one assigned last.
 */
let browser: BrowserContext;

beforeAll(async () => {
  server = await startPage("test/pages/platform.html");
  address = `${server.url}/test/pages/platform.html`;
});
afterAll(() => server.stop());

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), "verolind-profile-"));
});
afterEach(async () => {
  // The browser still uses the folder, so it ends before the folder is removed. Some tests have
  // closed it by then, so this has to bear a second close.
  await browser.close();
  rmSync(folder, { recursive: true, force: true });
});

async function openPage(search = ""): Promise<Page> {
  const page = await browser.newPage();
  await page.goto(address + search);
  await page.waitForFunction(() => "testPage" in globalThis);
  return page;
}

const waitForState = (page: Page, state: string) =>
  page.waitForFunction((state) => testPage.tab.getState() === state, state);

/** Writes one note after the other, and each number into the preferences, until a write is refused. */
async function writeOn(
  page: Page,
  until: number,
): Promise<{ answered: () => number; reached: Promise<void> }> {
  // This count lives in the test's process and so outlives a browser that is killed.
  let answered = 0;
  let reach = () => {};
  const reached = new Promise<void>((resolve) => {
    reach = resolve;
  });
  await page.exposeFunction("tellAnswered", (count: number) => {
    answered = count;
    if (count >= until) reach();
  });
  await page.evaluate(async () => {
    const db = await testPage.openNotes();
    const preferences = await testPage.openPreferences(testPage.tab.databases);
    // Numbers go on from what is already stored: with 53 notes the next one is 54. So the highest
    // number equals the count as long as no note is missing.
    const [[first]] = (await db.query("select count(*) from notes")) as [[number]];
    const write = async () => {
      for (let count = first + 1; ; count++) {
        // The note goes first, then the preference, and the number is told after both. A browser
        // that dies in between may leave more stored than was told, but must not leave less.
        await db.write([{ sql: "insert into notes values (?, ?)", params: [count, "x".repeat(5000)] }]);
        await preferences.set("count", count);
        tellAnswered(count);
      }
    };
    // This isn't awaited, so evaluate returns while the loop runs on. The refusal that ends the
    // loop is expected, and catching it keeps it from showing up as an unhandled error.
    write().catch(() => {});
  });
  return { answered: () => answered, reached };
}

/** What is stored: notes without a gap, the last number in the preferences, and whether the database is whole. */
const readStored = (page: Page) =>
  page.evaluate(async () => {
    const db = await testPage.openNotes();
    const preferences = await testPage.openPreferences(testPage.tab.databases);
    // Numbers start at 1, so a gap shows as a difference: notes 1, 2 and 4 would give a count of 3
    // and a highest number of 4.
    const [[notes, last]] = (await db.query("select count(*), max(number) from notes")) as [[number, number]];
    const [[check]] = (await db.query("pragma integrity_check")) as [[string]];
    return { notes, last, preference: preferences.get("count") as number, check };
  });

test("a browser that dies in the middle of writes keeps every answered one", async () => {
  let before = 0;
  for (const more of [3, 50, 200]) {
    browser = await openBrowser(folder);
    // Each round goes on from the notes of the one before. If the first round leaves 5, the second
    // waits until 55 is answered.
    const writing = await writeOn(await openPage(), before + more);
    await writing.reached;
    await killBrowser(browser);

    browser = await openBrowser(folder);
    const stored = await readStored(await openPage());
    expect(stored).toMatchObject({ notes: stored.last, check: "ok" });
    // A write can be stored without its answer getting through before the browser dies, so more
    // than was answered is fine and less is a loss.
    expect(stored.last).toBeGreaterThanOrEqual(writing.answered());
    expect(stored.preference).toBeGreaterThanOrEqual(writing.answered());
    before = stored.last;
    await browser.close();
  }
});

test("a second tab takes over from the first, and back, and nothing is lost", async () => {
  browser = await openBrowser(folder);
  const first = await openPage();
  await waitForState(first, "open");
  const second = await openPage();
  await waitForState(second, "elsewhere");

  // The draft is written when this tab is asked to give way, not now. Finding it from the second
  // tab shows that giving way waited for the write.
  await first.evaluate(() =>
    testPage.tab.saveBeforeGivingWay(async () => {
      const preferences = await testPage.openPreferences(testPage.tab.databases);
      await preferences.set("draft", "half a sentence");
    }),
  );
  const writing = await writeOn(first, 50);
  await writing.reached;
  // The first tab is still in its write loop here, so the change happens in the middle of writes.
  await second.evaluate(() => testPage.tab.takeOver());
  await waitForState(second, "open");
  await waitForState(first, "taken over");

  const stored = await readStored(second);
  expect(stored).toMatchObject({ notes: stored.last, check: "ok" });
  expect(stored.last).toBeGreaterThanOrEqual(writing.answered());
  expect(stored.preference).toBeGreaterThanOrEqual(writing.answered());
  const draft = await second.evaluate(async () =>
    (await testPage.openPreferences(testPage.tab.databases)).get("draft"),
  );
  expect(draft).toBe("half a sentence");
  // A tab that gave way has to refuse with an error, rather than wait or answer from old data.
  await expect(readStored(first)).rejects.toThrow("not open in this tab");

  await first.evaluate(() => testPage.tab.takeOver());
  await waitForState(first, "open");
  // This compares for equality and not for at least as much: the write loop of the first tab ended
  // with its refused write and must not go on when the tab is back.
  expect(await readStored(first)).toEqual(stored);
});

test("pages that come and go find everything again", async () => {
  browser = await openBrowser(folder);
  const page = await openPage();
  await (await writeOn(page, 10)).reached;
  await page.reload();
  // The loop may have gone past 10 before the reload cut it off, so the state to compare with is
  // read here and not assumed.
  const stored = await readStored(page);
  // The rounds take turns: 0, 3 and 6 reload, 1 and 4 go to a new address, 2 and 5 go to a new
  // address and back to the one before.
  for (let i = 0; i < 15; i++) {
    // Left behind, a page may still hold the files.
    if (i % 3 === 0) await page.reload();
    else await page.goto(`${address}?${i}`);
    // It does not load again when it comes out of the back/forward cache.
    if (i % 3 === 2) await page.goBack({ waitUntil: "commit" });
    expect(await readStored(page)).toEqual(stored);
  }
});

test("files that are still held for a while are waited for, and nothing is lost", async () => {
  browser = await openBrowser(folder);
  const first = await openPage();
  await first.evaluate(async () => {
    const db = await testPage.openNotes();
    await db.write([{ sql: "insert into notes values (1, 'kept')" }]);
  });
  // This address is on the same origin, so the code below reaches the same stored files while the
  // test page itself is gone.
  await first.goto(`${server.url}/nothing-here`);
  // Takes one of the files, as a page does that is slow to end.
  await first.evaluate(async () => {
    const root = await navigator.storage.getDirectory();
    const pool = await (await root.getDirectoryHandle("databases")).getDirectoryHandle(".opaque");
    for await (const file of pool.values()) {
      // An open writable holds a lock on its file, which keeps others from opening that file
      // exclusively.
      const held = await (file as FileSystemFileHandle).createWritable();
      // Aborting drops the writable without changing the file, so after 1.5 seconds the file is
      // free again with its old content.
      setTimeout(() => held.abort(), 1500);
      // One held file is enough, so the loop ends at the first.
      return;
    }
  });
  const second = await openPage();
  expect(
    await second.evaluate(async () => (await testPage.openNotes()).query("select text from notes")),
  ).toEqual([["kept"]]);
});

test("files that the browser has closed are opened again, and nothing that was asked meanwhile is lost", async () => {
  browser = await openBrowser(folder);
  const page = await openPage("?forgetful");
  // Waits until the spare room has its full 20 MB, so its setting up is over before files are
  // closed.
  await expect.poll(() => page.evaluate(spareRoom)).toBe(20);
  const stored = await page.evaluate(async () => {
    const db = await testPage.openNotes();
    const files = new BroadcastChannel("close files");
    const write = (number: number) =>
      db.write([{ sql: "insert into notes values (?, ?)", params: [number, "x".repeat(5000)] }]);
    await write(1);
    // Six rounds write three notes each, from 2, 3, 4 up to 17, 18, 19. The pause grows from 4 to
    // 34 milliseconds, so the later writes meet the worker at different moments of closing and
    // opening.
    for (let number = 2; number < 20; number += 3) {
      files.postMessage("now");
      // Some of it while the worker still has its files, some when they are gone, and some when they come again.
      const first = write(number);
      await new Promise((wait) => setTimeout(wait, number * 2));
      await Promise.all([first, write(number + 1), write(number + 2)]);
    }
    const numbers = await db.query("select group_concat(number) from notes");
    return [numbers, testPage.tab.getState(), await db.query("pragma integrity_check")];
  });
  // Both group_concat and join put commas between numbers, so one text shows a note that is
  // missing, doubled or out of place.
  const numbers = Array.from({ length: 19 }, (_, i) => i + 1).join();
  expect(stored).toEqual([[[numbers]], "open", [["ok"]]]);
});

test("a page that loses its files while another tab takes over starts anew later, and writes nothing old", async () => {
  browser = await openBrowser(folder);
  const first = await openPage("?forgetful");
  await waitForState(first, "open");
  const second = await openPage();
  await waitForState(second, "elsewhere");
  await first.evaluate(async () => {
    const db = await testPage.openNotes();
    // This write is asked for when the tab gives way, just after the message below has closed its
    // files.
    testPage.tab.saveBeforeGivingWay(() => db.write([{ sql: "insert into notes values (1, 'old')" }]));
    new BroadcastChannel("close files").postMessage("now");
  });
  await second.evaluate(() => testPage.tab.takeOver());
  await waitForState(first, "taken over");
  // The database object can't be sent back to the test, so the result is dropped.
  await second.evaluate(() => testPage.openNotes().then(() => {}));
  await first.evaluate(() => testPage.tab.takeOver());
  await waitForState(second, "taken over");
  const notes = first.evaluate(async () => (await testPage.openNotes()).query("select * from notes"));
  // A note here would mean that the write from the first time was kept waiting and carried out
  // after the tab came back.
  expect(await notes).toEqual([]);
});

test("a page that WebKit keeps when it is left lets go of the databases, and goes on with them", async () => {
  browser = await openBrowser(folder);
  // An init script runs before the page's own scripts, and again after a reload, so the page meets
  // this vendor from its first line on.
  await browser.addInitScript(() =>
    Object.defineProperty(navigator, "vendor", { get: () => "Apple Computer, Inc." }),
  );
  const page = await openPage();
  await waitForState(page, "open");
  const goOn = () =>
    page.evaluate(async () => {
      const db = await testPage.openNotes();
      // The client id tells who holds the lock. A different one at the end shows that the lock was
      // let go in between.
      const holder = async () => (await navigator.locks.query()).held![0]?.clientId;
      const before = await holder();
      // As pages store their settings when the app is hidden.
      const store = () => db.write([{ sql: "insert into notes values (1, 'kept')" }]);
      // With once, the listener is gone after the first event and can't insert the note a second
      // time.
      document.addEventListener("visibilitychange", store, { once: true });
      // Chromium stops a page that is left before it can let go, so this one stays.
      dispatchEvent(new PageTransitionEvent("pagehide", { persisted: true }));
      document.dispatchEvent(new Event("visibilitychange"));
      // The write and this query are asked for after the page was told that it is left, and the
      // query has to be answered before it is shown again.
      const notes = await db.query("select text from notes");
      dispatchEvent(new PageTransitionEvent("pageshow", { persisted: true }));
      return [notes, (await holder()) !== before];
    });
  expect(await goOn()).toEqual([[["kept"]], true]);

  // Another page had them meanwhile.
  const reloaded = page.waitForEvent("load");
  await page.evaluate(async () => {
    const db = await testPage.openNotes();
    localStorage.removeItem("last_left_page");
    // The timer lets evaluate return first. A reload during the call would destroy the page's
    // context and make the call fail.
    setTimeout(() => {
      dispatchEvent(new PageTransitionEvent("pageshow", { persisted: true }));
      // This is asked for by a page that is about to start anew, so it must not reach the
      // database: the text has to stay as it was.
      void db.write([{ sql: "update notes set text = 'old'" }]);
    });
  });
  await reloaded;
  const notes = page.evaluate(async () => (await testPage.openNotes()).query("select text from notes"));
  expect(await notes).toEqual([["kept"]]);
});

test("a database is copied and replaced while it is open", async () => {
  browser = await openBrowser(folder);
  const page = await openPage();
  const found = await page.evaluate(async () => {
    const { databases } = testPage.tab;
    const db = await testPage.openNotes();
    // The same db answers all three counts, so it has to see the replaced content without being
    // opened again.
    const count = async () => (await db.query("select count(*) from notes"))[0]![0];
    await db.writeMany(
      "insert into notes values (?, ?)",
      Array.from({ length: 2000 }, (_, i) => [i, "x".repeat(2000)]),
    );
    // The copy is taken with all 2000 notes, before the delete. The counts therefore go from 0 to
    // 2000, and to 1 after the foreign copy.
    const copy = await databases.read(testPage.notesPath);
    await db.write([{ sql: "delete from notes" }]);
    const emptied = await count();
    await databases.put("copy.db", new Blob([copy]));
    await databases.copy("copy.db", testPage.notesPath);
    await databases.remove("copy.db");
    const restored = await count();

    // Other pages than ours: such a copy comes from another system.
    const foreign = await databases.open("foreign.db");
    // SQLite applies a new page size when it vacuums, and not in WAL mode. So WAL is left first,
    // then the vacuum rewrites the file, and then WAL is turned on again.
    for (const sql of ["journal_mode=delete", "page_size=4096"]) await foreign.query(`pragma ${sql}`);
    await foreign.query("vacuum");
    await foreign.query("pragma journal_mode=wal");
    await foreign.write([
      { sql: "create table notes (number integer, text)" },
      { sql: "insert into notes values (1, 'one')" },
    ]);
    await databases.copy("foreign.db", testPage.notesPath);
    await databases.remove("foreign.db");
    return [emptied, restored, await count(), await databases.list(), await db.query("pragma journal_mode")];
  });
  // The list has a single path, so the two helper databases are really gone, and the replaced one
  // is in WAL mode.
  expect(found).toEqual([0, 2000, 1, ["verolind_data/new_verolind.db"], [["wal"]]]);
});

test.for([
  ["a newer phone", ""],
  ["an iPhone before iOS 17", "moves to empty places"],
  ["an Android phone with Chrome 119", "moves nothing"],
])("on %s files are replaced whole, and moved over others", async ([, habit], { skip }) => {
  browser = await openBrowser(folder);
  const page = await openPage();
  // The branch for this habit calls remove on a file handle, so a browser without that method
  // can't run it.
  const isChrome = await page.evaluate(() => "remove" in FileSystemFileHandle.prototype);
  if (habit === "moves nothing" && !isChrome) skip("needs Chrome");
  const found = await page.evaluate(async (habit) => {
    const { files } = testPage;
    const textOf = async (path: string) => (await files.read(path)).text();
    // As a tab does that gave way in the middle of a picture.
    const root = await navigator.storage.getDirectory();
    const unfinished = await root.getDirectoryHandle("unfinished", { create: true });
    await (await unfinished.getFileHandle("other", { create: true })).createWritable();
    const { prototype } = FileSystemFileHandle;
    if (habit === "moves nothing") {
      // With move refused, a file can reach its place only by being written there anew.
      prototype.move = async (_, name) => {
        throw new DOMException(name, "NotAllowedError");
      };
      // As its browser leaves a picture when it ends in the middle of it.
      const documents = await root.getDirectoryHandle("documents", { create: true });
      const picture = await documents.getFileHandle("c.txt", { create: true });
      // The handle outlives its file, and a writable is then opened on it and left open. The list
      // at the end has no c.txt, so filesBelow must not report what this leaves behind.
      await picture.remove();
      await picture.createWritable();
      // The next one doesn't fit.
      const { createWritable } = prototype;
      // A plain function is needed here, as an arrow function would not get the file handle as
      // this.
      prototype.createWritable = async function () {
        if (this.name === "d.txt") throw new DOMException(this.name, "QuotaExceededError");
        return createWritable.call(this);
      };
      await files.write("/temporary/d", "d");
      // A move that works gives no name and so fails the check below as well. The browser's quota
      // error has to arrive as DiskFullError, and no d.txt may be left in documents.
      const refusal = await files.move("/temporary/d", "/documents/d.txt").catch((error) => error.name);
      if (refusal !== "DiskFullError") throw new Error(`A full disk is told as ${refusal}`);
      // The refused move left its source in place, which would otherwise turn up in the list at
      // the end.
      await files.remove("/temporary/d");
    }
    if (habit === "moves to empty places") {
      Reflect.deleteProperty(prototype, "createWritable");
      const { move } = prototype;
      prototype.move = async function (folder, name) {
        // getFileHandle rejects when there is no such file, and the catch turns that into false.
        // So a taken name is refused and a free one is moved to, and an old file has to go first.
        if (await folder.getFileHandle(name).catch(() => false)) throw new DOMException(name, "UnknownError");
        return move.call(this, folder, name);
      };
    }
    await files.write("/documents/images/a.txt", "old and long");
    // The stream gives nine bytes and fails at the next pull, so the write breaks off in the
    // middle. The old text must still be there afterwards.
    const broken = new ReadableStream({
      start: (stream) => stream.enqueue(new Uint8Array(9)),
      pull: (stream) => stream.error(new Error("network")),
    });
    const failure = await files.write("/documents/images/a.txt", broken).catch((error) => error.message);
    const kept = await textOf("/documents/images/a.txt");
    await files.write("/temporary/images/a.txt", "new");
    await files.write("/temporary/images/notes/b.txt", new Blob(["b"]));
    // The target folder exists already: a.txt is replaced, and notes/b.txt is added beside it.
    await files.move("/temporary/images", "/documents/images");
    const all = [...(await files.filesBelow("/documents")), ...(await files.filesBelow("/temporary"))];
    return [
      failure,
      kept,
      await textOf("/documents/images/a.txt"),
      await files.exists("/documents/d.txt"),
      all.map((file) => [file.path, file.size]),
    ];
  }, habit);
  // The old text had 12 characters and the new one has 3, so a size of 3 shows that nothing of the
  // old file is left at its end.
  const moved = [
    ["/documents/images/a.txt", 3],
    ["/documents/images/notes/b.txt", 1],
  ];
  expect(found).toEqual(["network", "old and long", "new", false, moved]);
});

/** In MB. */
async function spareRoom() {
  const root = await navigator.storage.getDirectory();
  // A file that isn't there yet counts as 0, so a poll can go on until it appears. 20971520 bytes
  // give 20.
  const file = await root.getFileHandle("spare-room").catch(() => undefined);
  return ((await file?.getFile())?.size ?? 0) / 1024 / 1024;
}

test("a full disk refuses a write, keeps what is stored, and lets the reader delete", async ({ skip }) => {
  // An own disk of 400 MB is mounted over the profile folder. Without the right to do so, or
  // without the mount command, the status isn't 0 and the test is skipped.
  const mounted = spawnSync("mount", ["-t", "tmpfs", "-o", "size=400m", "tmpfs", folder]).status === 0;
  if (!mounted) skip("needs the right to mount a small disk");
  try {
    // The browser gives each site a share of the disk: only a larger one with little left shows the full disk.
    writeFileSync(join(folder, "other-things"), Buffer.alloc(320 * 1024 * 1024));
    browser = await openBrowser(folder);
    const page = await openPage();
    // Firefox gives each site a tenth of the disk.
    await expect.poll(() => page.evaluate(spareRoom)).toBeGreaterThan(15);
    const found = await page.evaluate(async () => {
      const db = await testPage.openNotes();
      let written = 0;
      /** Writes until the disk is full. */
      const fill = async (size: number) => {
        for (;;) {
          const note = [written + 1, "x".repeat(size)];
          // A write that works is counted and gives false, because the count before it is never
          // below 0. One that fails gives the name of its error, which ends the loop.
          const error = await db.write([{ sql: "insert into notes values (?, ?)", params: note }]).then(
            () => written++ < 0,
            (error) => error.name,
          );
          if (error) return error;
        }
      };
      // The reader goes on trying, with ever less.
      const refused = [await fill(500_000), await fill(20_000), await fill(200), await fill(200)];
      // written counts answered notes, so a difference of 0 means that none of them is lost and no
      // refused one was stored.
      const [[kept]] = (await db.query("select count(*) from notes")) as [[number]];
      const deleted: number[] = [];
      for (let number = 1; number <= 20; number++) {
        // A delete is a write too and needs room of its own. One change each shows that the note
        // was there and is gone.
        const [result] = await db.write([{ sql: "delete from notes where number = ?", params: [number] }]);
        deleted.push(result!.changes);
      }
      // After the deletes a large note has to fit again. Number 0 is not used by the notes above.
      await db.write([{ sql: "insert into notes values (0, ?)", params: ["x".repeat(500_000)] }]);
      return { refused, lost: written - kept, deleted, check: await db.query("pragma integrity_check") };
    });
    expect(found).toEqual({
      refused: Array(4).fill("DiskFullError"),
      lost: 0,
      deleted: Array(20).fill(1),
      check: [["ok"]],
    });
    expect(await page.evaluate(spareRoom)).toBeGreaterThan(15);
  } finally {
    // A disk in use can't be unmounted, so the browser is closed first. afterEach then removes the
    // folder itself.
    await browser.close();
    spawnSync("umount", [folder]);
  }
});
