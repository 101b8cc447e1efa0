import type { Kysely } from "kysely";
import { afterEach, expect, test, vi } from "vitest";
import type { Tables } from "../storage/tables.ts";
import { LiveNews } from "./LiveNews.ts";

afterEach(() => void vi.useRealTimers());

test("a database that is busy gets no second question before it has answered the first", async () => {
  vi.useFakeTimers();
  let asked = 0;
  const query = {
    select: () => query,
    where: () => query,
    execute: () => (++asked === 1 ? Promise.resolve([]) : new Promise(() => {})),
  };
  const news = new LiveNews({ selectFrom: () => query } as unknown as Kysely<Tables>);
  await news.listen("ann", undefined, () => {});
  vi.advanceTimersByTime(5_000);
  expect(asked).toBe(2);
  news.close();
});
