import { expect, test } from "vitest";
import type { FileStore } from "./FileStore.ts";
import { AccountSizes } from "./readerFiles.ts";

test("an account takes no more room than it may, and what was deleted gives room again", async () => {
  let size = 5;
  const sizes = new AccountSizes({ listAll: async () => [{ size }] } as unknown as FileStore);
  expect(await sizes.hasRoomFor("ann", 5, 10)).toBe(true);
  size = 10;
  expect(await sizes.hasRoomFor("ann", 1, 10)).toBe(false);
  size = 4;
  expect(await sizes.hasRoomFor("ann", 1, 10)).toBe(true);
});
