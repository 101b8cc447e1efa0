import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { CloudError } from "@/cloud/CloudConnection";
import { BookModel } from "@/model/books/BookModel";
import { NoteModel } from "@/model/notes/NoteModel";
import { storedPath } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { InitialUpload } from "./first/InitialUpload";
import { TestDevice } from "./testing/TestDevice";
import { TestWorld } from "./testing/TestWorld";

beforeEach(() => void vi.spyOn(console, "error").mockImplementation(() => {}));
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

async function follow(...devices: TestDevice[]): Promise<void> {
  for (let round = 0; round < 8; round++) for (const device of devices) await (await device.start()).sync();
}

async function add(device: TestDevice, title: string): Promise<void> {
  await (await device.start()).use(({ books }) => books.addNew(new BookModel(title), { key: title }));
}

async function titlesOn(device: TestDevice): Promise<string[]> {
  return (await device.app.books.find()).map(({ value }) => value.title).sort();
}

/** A phone and a tablet of one account with two books, of which one was deleted by mistake; and a copy from before that. */
async function openAccount() {
  const world = new TestWorld(0);
  world.calmDown();
  const [phone, tablet] = [new TestDevice("phone", world), new TestDevice("tablet", world)];
  await add(phone, "Dune");
  await add(phone, "Emma");
  for (const device of [phone, tablet]) {
    await (await device.start()).signIn();
    await follow(device);
  }
  await phone.start();
  const copy = await phone.copyDatabase();
  await phone.use(async ({ books, deleteBook }) => deleteBook.call((await books.get("Dune"))!));
  await follow(phone, tablet);
  expect(await titlesOn(tablet)).toEqual(["Emma"]);
  /** One that keeps its own books, in the place of the account's. */
  const choose = async (device: TestDevice) => {
    await (await device.start()).signInAgain();
    await locate(InitialUpload).prepare({ reason: "test", replacesAccount: true });
    await device.app.firstSync.setSelectorNotFinished(false);
  };
  const replace = {
    "restores a backup": async () => (await phone.start()).restore(copy),
    "keeps its own books": async () => {
      await (await phone.start()).restore(copy);
      await choose(phone);
    },
  };
  return { world, phone, tablet, copy, replace };
}

const ways = ["restores a backup", "keeps its own books"] as const;

test.each(ways)(
  "a device that learns late that another one %s takes its books, and sends nothing back",
  async (way) => {
    const { world, phone, tablet, replace } = await openAccount();
    await replace[way]();
    await follow(phone);
    // Older apps leave nothing of what they replace.
    world.cloud.taken = [];
    await tablet.start();
    await tablet.app.document.pull();
    // The engine was at work just then.
    await tablet.app.giveBack.call();
    expect(world.cloud.taken).toEqual([]);
    await follow(tablet, phone);
    for (const device of [phone, tablet]) expect(await titlesOn(device)).toEqual(["Dune", "Emma"]);
  },
);

describe("where the sending of the chosen books is put off", () => {
  const openAway = async (way: (typeof ways)[number]) => {
    const account = await openAccount();
    await add(account.tablet, "Of before");
    await follow(account.tablet);
    account.world.troubles.network = 1;
    await account.replace[way]();
    await follow(account.phone);
    account.world.calmDown();
    await add(account.tablet, "Written since");
    await follow(account.tablet);
    return account;
  };

  test.each(ways)("what others write meanwhile stays: a phone %s", async (way) => {
    const { phone, tablet } = await openAway(way);
    await follow(phone, tablet);
    for (const device of [phone, tablet])
      expect(await titlesOn(device)).toEqual(["Dune", "Emma", "Written since"]);
  });

  test.each(ways)(
    "and another device has replaced the account's, the reader is asked again: a phone %s",
    async (way) => {
      const { phone, tablet, copy } = await openAway(way);
      await (await tablet.start()).restore(copy);
      await follow(tablet);
      await (await phone.start()).sync();
      expect(await phone.app.firstSync.isSelectorNotFinished()).toBe(true);
      expect(await phone.app.firstSync.upload.load()).toBeNull();
    },
  );
});

describe("what the account does not take", () => {
  const annotate = async (device: TestDevice) => {
    await (await device.start()).use(
      ({ books }) => books.change("Emma", (book) => void Object.assign(book, { description: "long" })),
      ({ books }) => books.change("Emma", (book) => void Object.assign(book, { title: "Emma, annotated" })),
    );
    await follow(device);
    expect(await device.waiting()).toBe(2);
  };

  /** With a note of its own, which alone is sent where the account is full. */
  const addPicture = async (device: TestDevice) => {
    const path = "verolind_data/images/notes/1.jpg";
    await device.files.write(storedPath(path), "picture");
    await (await device.start()).use(({ notes }) =>
      notes.addNew(new NoteModel({ bid: "Emma", images: [path] })),
    );
    await follow(device);
    return path;
  };

  test("stays on its device when another one tidies up, and so do later changes of the same book", async () => {
    const { world, phone, tablet } = await openAccount();
    world.cloud.refuses = ({ data }) => JSON.stringify(data).includes("long");
    await annotate(tablet);
    await (await phone.start()).tidyUp();
    await follow(phone, tablet);
    expect([await titlesOn(tablet), await tablet.waiting()]).toEqual([["Emma, annotated"], 2]);
  });

  test("comes to all devices when its own one tidies up", async () => {
    const { world, phone, tablet } = await openAccount();
    world.cloud.refuses = ({ data }) => JSON.stringify(data).includes("long");
    await annotate(tablet);
    await (await tablet.start()).tidyUp();
    await follow(phone, tablet);
    expect([await titlesOn(phone), await tablet.waiting()]).toEqual([["Emma, annotated"], 0]);
  });

  test("comes to all devices in a full account, too, whose own one can tidy up", async () => {
    const { world, phone, tablet } = await openAccount();
    world.cloud.refuses = () => {
      throw new CloudError("account-full", 507);
    };
    await add(tablet, "Persuasion");
    await (await tablet.start()).tidyUp();
    await follow(phone, tablet);
    expect([await titlesOn(phone), await tablet.waiting()]).toEqual([["Emma", "Persuasion"], 0]);
  });

  test("pictures follow once there is room, also when the account was tidied up meanwhile", async () => {
    const { world, phone, tablet } = await openAccount();
    world.cloud.isFull = true;
    const path = await addPicture(tablet);
    await (await phone.start()).tidyUp();
    await follow(phone, tablet);
    await (await tablet.start()).tidyUp();
    world.cloud.isFull = false;
    await follow(tablet, phone);
    expect(await phone.files.exists(storedPath(path))).toBe(true);
  });

  test("pictures keep no restore from its end, and follow once there is room", async () => {
    const { world, phone, tablet } = await openAccount();
    world.cloud.isFull = true;
    const path = await addPicture(phone);
    await (await phone.start()).restore(await phone.copyDatabase());
    await follow(phone, tablet);
    expect(await phone.app.firstSync.isPending()).toBe(false);
    world.cloud.isFull = false;
    await follow(phone, tablet);
    expect([await tablet.files.exists(storedPath(path)), await phone.waiting()]).toEqual([true, 0]);
  });

  test("pictures that had no room don't wait once a restore has taken their note away", async () => {
    const { world, phone, tablet, copy } = await openAccount();
    world.cloud.isFull = true;
    await addPicture(tablet);
    expect(await tablet.waiting()).toBe(1);
    await (await phone.start()).restore(copy);
    await follow(phone, tablet);
    expect(await tablet.waiting()).toBe(0);
  });

  test("keeps nobody from the books that another device has restored, and follows once there is room", async () => {
    const { world, phone, tablet, copy } = await openAccount();
    world.cloud.refuses = () => {
      throw new CloudError("account-full", 507);
    };
    await add(tablet, "Persuasion");
    await (await phone.start()).restore(copy);
    await follow(phone, tablet);
    expect(await titlesOn(tablet)).toEqual(["Dune", "Emma", "Persuasion"]);
    world.cloud.refuses = () => false;
    await follow(tablet, phone);
    expect(await titlesOn(phone)).toEqual(["Dune", "Emma", "Persuasion"]);
  });
});
