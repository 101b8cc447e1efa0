import { mkdtempSync, readdirSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, expect, test, vi } from "vitest";
import { SpareRoom } from "./SpareRoom.ts";

const MB = 1024 * 1024;
const folder = mkdtempSync(join(tmpdir(), "verolind-spare-"));
afterAll(() => rmSync(folder, { recursive: true }));

test("on a full disk small things get the spare room, and large ones wait until there is enough for all", () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  let free = 500 * MB;
  const open = () => new SpareRoom(folder, () => free);
  let room = open();
  const look = () => ({
    deletion: room.hasRoomFor(0),
    picture: room.hasRoomFor(5 * MB),
    archive: room.hasRoomFor(495 * MB),
    isSpareKept: readdirSync(folder).length === 1,
  });
  // Not even an archive may take the last of it.
  expect(look()).toEqual({ deletion: true, picture: true, archive: false, isSpareKept: true });
  free = 5 * MB;
  expect(look()).toEqual({ deletion: true, picture: false, archive: false, isSpareKept: false });
  free += 32 * MB;
  room = open();
  expect(look()).toEqual({ deletion: true, picture: false, archive: false, isSpareKept: false });
  free = 1000 * MB;
  const withRoom = { deletion: true, picture: true, archive: true, isSpareKept: true };
  expect(look()).toEqual(withRoom);

  // A quota is full, of which the disk says nothing.
  room.giveUp();
  expect(look()).toEqual({ deletion: true, picture: false, archive: false, isSpareKept: false });
  vi.spyOn(Date, "now").mockReturnValue(Date.now() + 60_000);
  expect(look()).toEqual(withRoom);
});
