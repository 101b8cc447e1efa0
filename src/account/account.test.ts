/*
 * Tests the check of the sign-up form, the growing waits between reminders and the banner that
 * shows a reminder. The services run on storage in memory, and the clock is moved by hand, so that
 * waits of a week pass at once.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { locate, register, resetLocator } from "@/platform/locator";
import { UserBloc } from "@/state/UserBloc";
import { memoryServices } from "@/storage/testing/memoryServices";
import { banners } from "@/ui/messages/banners";
import { routeStack } from "@/ui/navigation/RouteStack";
import { SignInRequestSetting } from "./SignInRequestSetting";
import { showSignInRequest } from "./signInRequest";
import { validateEmailSignUp } from "./validateEmailSignUp";

// Only Date is faked. Real timers go on running, so code that awaits one doesn't hang.
beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"], now: new Date(2026, 4, 1) }));
afterEach(async () => {
  vi.useRealTimers();
  // Services are registered anew in each test, so none sees the preferences of another.
  await resetLocator();
});

test("the form for a new account names the first thing that is wrong", () => {
  const form = (email: string, password: string, passwordConfirm = password) =>
    validateEmailSignUp({ email, password, passwordConfirm });
  // Each form passes the checks that the one before it failed. The second has a weak password too,
  // but the address is checked first.
  expect([
    form("", "", ""),
    form("ann@example", "weak"),
    form("ann@example.org", "weak"),
    form("ann@example.org", "horses 1!", "horses 2!"),
    form("ann@example.org", "horses 1!"),
  ]).toEqual([
    "ERROR_EMPTY_FIELDS",
    "ERROR_INVALID_EMAIL",
    "ERROR_WEAK_PASSWORD",
    "ERROR_PASSWORD_DOES_NOT_MATCH",
    "",
  ]);
});

test("each reminder that is let pass makes the next one wait longer, up to a week", async () => {
  await memoryServices();
  const setting = locate(SignInRequestSetting);
  expect(await setting.isDue()).toBe(true);
  const waits: number[] = [];
  for (let time = 0; time < 7; time++) {
    await setting.recordDismissal();
    let hours = 0;
    // Steps an hour at a time until the reminder is due and counts the steps. The clock isn't set
    // back, so the next dismissal starts from there.
    for (; !(await setting.isDue()); hours++) vi.setSystemTime(Date.now() + 3_600_000);
    waits.push(hours);
  }
  // The sixth and seventh are equal because the last wait is the cap.
  expect(waits).toEqual([3, 6, 12, 24, 72, 168, 168]);
  await setting.disable();
  expect(await setting.isEnabled()).toBe(false);
  await setting.enable();
  expect([await setting.isEnabled(), await setting.isDue(), await setting.dismissCount()]).toEqual([
    true,
    true,
    0,
  ]);
});

test("the reminder stays while the splash leaves, and makes room for the page that the reader opens", async () => {
  await memoryServices();
  // The banner reads nothing but needsSignIn from this service, so a stub with that one field will
  // do.
  register(UserBloc, () => ({ needsSignIn: false }) as UserBloc);
  const splash = routeStack.open({ name: "splash", transition: "none" });
  routeStack.open({ name: "main", transition: "none" });
  // A closing route stays in the stack until it is removed, but no longer counts as open. Its
  // removal tells the subscribers although one page is open before and after, and the banner has
  // to survive that.
  splash.close();
  await showSignInRequest();
  const isClosing = () => banners.shown.map((each) => each.isClosing);
  routeStack.remove(splash);
  expect(isClosing()).toEqual([false]);
  routeStack.open({ name: "settings", transition: "none" });
  expect(isClosing()).toEqual([true]);
  // Banners and routes live outside the locator, so resetLocator doesn't clear them.
  banners.clear();
  routeStack.clear();
});
