import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { locate } from "@/platform/locator";
import { localBackupFolder } from "@/storage/copies/localBackupFolders";
import { MakeLocalBackupUseCase } from "@/storage/copies/MakeLocalBackupUseCase";
import { memoryServices } from "@/storage/testing/memoryServices";
import { LocalBackupsViewModel } from "./LocalBackupsViewModel";

test("a restored safety copy can be taken back", async () => {
  const { main, books } = await memoryServices();
  await main.database();
  await locate(MakeLocalBackupUseCase).call(localBackupFolder, "empty.db");
  await books.addNew(new BookModel("Emma"));
  const copies = new LocalBackupsViewModel();
  const restore = async (isWanted: (name: string) => boolean) => {
    await copies.load();
    await copies.restore(copies.state.entries!.find(({ name }) => isWanted(name))!, () => {});
    return books.count();
  };
  expect(await restore((name) => name === "empty.db")).toBe(0);
  expect(await restore((name) => name !== "empty.db")).toBe(1);
});
