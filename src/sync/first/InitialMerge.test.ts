import { expect, test, vi } from "vitest";
import { ChangeCloud } from "@/cloud/ChangeCloud";
import { CloudFunctions } from "@/cloud/CloudFunctions";
import { FileCloud } from "@/cloud/FileCloud";
import { UserCloud } from "@/cloud/UserCloud";
import { BookModel } from "@/model/books/BookModel";
import { SettingsModel } from "@/model/settings/SettingsModel";
import { UserModel } from "@/model/sync/UserModel";
import { locate, register } from "@/platform/locator";
import { memoryServices } from "@/storage/memoryServices";
import { AccountData } from "./AccountData";
import { InitialMerge } from "./InitialMerge";

test("device and account both keep their books, and of what both have, the larger half holds", async () => {
  const { books, user, settings } = await memoryServices();
  const files = new Map<string, Blob>();
  const update = vi.fn(async () => {});
  const cloud = {
    put: async (path: string, content: Blob) => void files.set(path, content),
    get: async (path: string) => files.get(path) ?? null,
    delete: async (path: string) => void files.delete(path),
    list: async (folder: string) => (folder === "db" && files.has("db/1") ? [{ name: "1", size: 1 }] : []),
  };
  const functions = { backupUserData: async () => true, setBackupZipDoc: async () => "copy" };
  register(FileCloud, () => cloud as unknown as FileCloud);
  register(ChangeCloud, () => ({ read: async () => [], count: async () => 0 }) as unknown as ChangeCloud);
  register(CloudFunctions, () => functions as unknown as CloudFunctions);
  register(UserCloud, () => ({ read: async () => ({}), update }) as unknown as UserCloud);
  await user.save(UserModel.create("ann@example.org", [], { uid: "ann" }));
  await settings.save(SettingsModel.fromJson({}));

  await books.addNew(new BookModel("Emma, from the account"), { key: "1" });
  await books.addNew(new BookModel("Persuasion"), { key: "2" });
  await locate(AccountData).uploadDatabaseFile(1);
  await books.remove((await books.get("2"))!);
  await books.change("1", (book) => Object.assign(book, { title: "Emma, from here" }));
  await books.addNew(new BookModel("A long one", { description: "x".repeat(200_000) }), { key: "3" });
  await locate(InitialMerge).run(() => {});

  const titles = (await books.find()).map(({ value }) => value.title).sort();
  expect(titles).toEqual(["A long one", "Emma, from here", "Persuasion"]);
  expect(update).toHaveBeenCalledWith(
    expect.objectContaining({ settings: expect.anything() }),
    expect.anything(),
  );
});
