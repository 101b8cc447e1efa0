import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { register, resetLocator } from "@/platform/locator";
import { TempBookRepo } from "@/storage/books/TempBookRepo";
import { memoryStorage } from "@/storage/testing/memoryStorage";
import { resetNavigation } from "@/ui/navigation/navigator";
import { routeStack } from "@/ui/navigation/RouteStack";
import { showLoadingWhileReadingChanges } from "./showLoadingWhileReadingChanges";

beforeEach(() => {
  vi.spyOn(console, "error").mockReturnValue();
});
afterEach(() => {
  resetNavigation();
  vi.restoreAllMocks();
  return resetLocator();
});

test("after a failure the app is free only when nothing can be half done", async () => {
  const { tempBook } = await memoryStorage();
  register(TempBookRepo, () => tempBook);
  const fail = async () => {
    void showLoadingWhileReadingChanges(() => Promise.reject(new Error("The disk is full")));
    await vi.waitFor(() => expect(routeStack.openRoutes.length).toBeGreaterThan(0));
    await vi.waitFor(() => expect(routeStack.top!.settings.overlay!.backdrop).toBe("frosted"));
    return routeStack.openRoutes.map(({ settings }) => settings.overlay!.dismissible);
  };
  expect(await fail()).toEqual([true]);
  resetNavigation();
  vi.spyOn(tempBook, "load").mockRejectedValue(new Error("The disk is gone"));
  expect(await fail()).toEqual([false, false]);
});
