import { expect, test, vi } from "vitest";
import { AccountCloud } from "@/cloud/AccountCloud";
import { UnreachableError } from "@/cloud/CloudConnection";
import { register } from "@/platform/locator";
import { memoryServices } from "@/storage/testing/memoryServices";
import { AuthService } from "./AuthService";

test("the server learns of a sign-out without a network at a later start, and once", async () => {
  await memoryServices();
  vi.spyOn(console, "error").mockImplementation(() => {});
  const signOut = vi.fn(async () => {}).mockRejectedValueOnce(new UnreachableError());
  register(AccountCloud, () => ({ signOut }) as unknown as AccountCloud);
  await new AuthService().signOut();
  for (let start = 0; start < 2; start++) await new AuthService().finishSignOut();
  expect(signOut).toHaveBeenCalledTimes(2);
});
