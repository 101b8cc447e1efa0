import { writeFileSync } from "node:fs";
import { join } from "node:path";
import { afterEach, expect, test, vi } from "vitest";
import { isAppUpdateRequired } from "@/app/appUpdate";
import { loadRemoteConfig } from "@/app/loadRemoteConfig";
import { CloudConnection } from "@/cloud/CloudConnection";
import { RemoteConfigService } from "@/cloud/RemoteConfigService";
import { register, resetLocator } from "@/platform/locator";
import { memoryServices } from "@/storage/testing/memoryServices";
import { openTestCloud } from "./testing/openTestCloud.ts";

afterEach(async () => {
  vi.restoreAllMocks();
  await resetLocator();
});

test("apps follow the server's settings twice a day, keep them without a network, and a mistake can be taken back", async () => {
  for (const level of ["error", "debug"] as const) vi.spyOn(console, level).mockImplementation(() => {});
  const cloud = await openTestCloud();
  const write = (text: string) => writeFileSync(join(cloud.settings.data, "settings.json"), text);
  let now = 1_700_000_000_000;
  vi.spyOn(Date, "now").mockImplementation(() => now);
  const send = vi.fn(cloud.device());
  await memoryServices();
  register(CloudConnection, () => new CloudConnection(send));
  const interval = () => RemoteConfigService.getInt("ad_interval_sec");

  await loadRemoteConfig();
  await vi.waitFor(() => expect(send).toHaveBeenCalledTimes(1));
  expect(interval()).toBe(90);
  expect(isAppUpdateRequired()).toBe(false);

  write('{ "ad_interval_sec": 30, "book_images_v2": { "list": ["a"] } }');
  now += 13 * 60 * 60 * 1000;
  await loadRemoteConfig();
  await vi.waitFor(() => expect(interval()).toBe(30));
  expect(RemoteConfigService.getString("book_images_v2")).toBe('{"list":["a"]}');
  await loadRemoteConfig();
  expect(send).toHaveBeenCalledTimes(2);

  // Neither a broken file nor a lost network takes away what was there.
  write("{ ad_interval");
  now += 13 * 60 * 60 * 1000;
  await loadRemoteConfig();
  await vi.waitFor(() => expect(send).toHaveBeenCalledTimes(3));
  expect(interval()).toBe(30);

  // Nor does a version that not even this server has. One that is newer may ask for it.
  write('{ "min_app_version": 99999999 }');
  await loadRemoteConfig();
  await vi.waitFor(() => expect(send).toHaveBeenCalledTimes(4));
  expect([interval(), isAppUpdateRequired()]).toEqual([30, false]);
  send.mockResolvedValueOnce(Response.json({ min_app_version: 99999999 }, { headers: { Cloud: "1" } }));
  await loadRemoteConfig();
  await vi.waitFor(() => expect(isAppUpdateRequired()).toBe(true));
  write("{}");
  await loadRemoteConfig();
  expect(isAppUpdateRequired()).toBe(false);
  await cloud.close();
});
