/*
 * Checks the order of steps in askForStoreReview: opening the link must not wait for the
 * preference to be written.
 */
import { afterEach, expect, test, vi } from "vitest";
import * as links from "@/platform/openLink";
import { memoryServices } from "@/storage/testing/memoryServices";
import * as dialogs from "@/ui/dialogs/dialogs";
import { askForStoreReview } from "./storeReview";

afterEach(() => void vi.restoreAllMocks());

test("the store's page opens before the answer is stored", async () => {
  const { preferences } = await memoryServices();
  // This promise never settles, so code that awaited it before openLink would make the waitFor
  // below time out.
  vi.spyOn(preferences, "setBool").mockReturnValue(new Promise(() => {}));
  vi.spyOn(dialogs, "showConfirmDialog").mockResolvedValue("ok");
  const openLink = vi.spyOn(links, "openLink").mockReturnValue();
  void askForStoreReview("https://example.org");
  await vi.waitFor(() => expect(openLink).toHaveBeenCalledWith("https://example.org"));
});
