/*
 * Runs AdConditions against repositories in memory, with the time passed in as a number, so that
 * days of waiting need no real clock. The cases start from a shelf of books created at START and
 * then play through actions, an opened advertisement or a timeout.
 */
import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { memoryServices } from "@/storage/testing/memoryServices";
import { AdConditions } from "./AdConditions";

const MINUTE = 60_000;
const DAY = 1440 * MINUTE;
const START = new Date(2026, 5, 1, 12).getTime();

/**
 * The services come first, because the constructor of AdConditions looks up its repositories at
 * once.
 */
async function shelf(books: number) {
  const { books: repo } = await memoryServices();
  for (let i = 0; i < books; i++) await repo.addNew(new BookModel("Emma", { createdAt: START }));
  return new AdConditions();
}

test("an advertisement comes after some quiet days with some books, and then after a number of actions", async () => {
  const conditions = await shelf(3);
  const met: boolean[] = [];
  let now = START + 4 * DAY;
  // The first check stores a count of 4. The actions at 2, 4, 6 and 8 minutes bring it to 0, so
  // the sixth check is the first to pass.
  for (let action = 0; action < 6; action++, now += 2 * MINUTE) {
    met.push(await conditions.meetAll(now));
    await conditions.afterFollowUp(now);
    // Another one at once doesn't count.
    await conditions.afterFollowUp(now + 1000);
  }
  expect(met).toEqual([false, false, false, false, false, true]);
  await conditions.afterAdOpened(now);
  expect(await conditions.meetAll(now)).toBe(false);
});

test("new readers, small shelves and a store that doesn't answer are left in peace", async () => {
  const ready = async (books: number) => {
    const conditions = await shelf(books);
    // Starts the count at START; without it the first action would find no earlier time to measure
    // from. The five actions then take it from 4 to -1.
    await conditions.meetAll(START);
    for (let action = 1; action < 6; action++) await conditions.afterFollowUp(START + action * 2 * MINUTE);
    return conditions;
  };
  expect(await (await ready(2)).meetAll(START + 9 * DAY)).toBe(false);
  const conditions = await ready(3);
  expect(await conditions.meetAll(START + 2 * DAY)).toBe(false);
  const now = START + 9 * DAY;
  expect(await conditions.meetAll(now)).toBe(true);
  // After one timeout more than 2 whole hours must pass: 120 minutes give 2 and fail, 180 give 3
  // and pass.
  await conditions.recordTimeout(now);
  expect(await conditions.meetAll(now + 120 * MINUTE)).toBe(false);
  expect(await conditions.meetAll(now + 180 * MINUTE)).toBe(true);
});
