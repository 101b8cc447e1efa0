import type { ReactElement } from "react";
import { afterEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { locate, resetLocator } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { memoryServices } from "@/storage/testing/memoryServices";
import { registerScreens, resetNavigation } from "@/ui/navigation/navigator";
import { routeStack } from "@/ui/navigation/RouteStack";
import { chooseWords } from "./readPhotographedPage";
import { type PhotographedPage, TempPageRepo } from "./TempPageRepo";

afterEach(resetLocator);

test("a page whose reading ends the app again and again is not read by itself for ever", async () => {
  const [Reading, Cropping] = [() => null, () => null];
  registerScreens({
    ocr: async () => ({ default: Reading }),
    image_cropper_page: async () => ({ default: Cropping }),
  });
  const { books } = await memoryServices();
  const book = await books.addNew(new BookModel("Emma"));
  locate(SettingsBloc).setUnsaved("noteCropBeforeOcr", false);
  const left: Promise<unknown>[] = [];
  const shownFor = async (page: PhotographedPage) => {
    left.push(chooseWords(book, page));
    await vi.waitFor(() => expect(routeStack.openRoutes).toHaveLength(left.length));
    await vi.waitFor(() => expect(routeStack.top!.content).toBeDefined());
    return (routeStack.top!.content as ReactElement).type;
  };
  const takeUp = async () => (await locate(TempPageRepo).takeUp())!.page;
  expect(await shownFor({ picture: new Blob(["page"]), isCut: false })).toBe(Reading);
  expect(await shownFor(await takeUp())).toBe(Reading);
  expect(await shownFor(await takeUp())).toBe(Cropping);
  resetNavigation();
  await Promise.all(left);
});
