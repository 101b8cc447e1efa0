import type { ReactElement } from "react";
import { afterEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { resetLocator } from "@/platform/locator";
import { memoryReading } from "@/reading/testing/memoryReading";
import { registerScreens, resetNavigation } from "@/ui/navigation/navigator";
import { routeStack } from "@/ui/navigation/RouteStack";
import { openReadTimer, restoreReadTimer } from "./openReadTimer";
import { TimerState } from "./TimerState";

afterEach(() => {
  resetNavigation();
  return resetLocator();
});

test("a timer that was left is opened by every stopwatch, and only once, until its book is gone", async () => {
  registerScreens({ read_timer: async () => ({ default: () => null }) });
  const { storage, addBook, stored } = await memoryReading();
  const other = new KeyedRecord("other", new BookModel("Persuasion"));
  const shown = async () => {
    await vi.waitFor(() => expect(routeStack.top?.content).toBeDefined());
    return (routeStack.top!.content as ReactElement<{ book: typeof other }>).props.book.key;
  };

  await addBook();
  await storage.timerRecord.save(TimerState.play(TimerState.stopped("b")));
  // A first page, which nobody can leave.
  routeStack.open({ transition: "none" });
  await openReadTimer(other, "home");
  expect(await shown()).toBe("b");
  restoreReadTimer(await stored());
  expect(routeStack.openRoutes).toHaveLength(2);

  routeStack.top!.close();
  await storage.books.delete(await stored(), { delta: null });
  await openReadTimer(other, "home");
  expect(await shown()).toBe("other");
});
