/*
 * Checks against a cloud in memory that pull merges settings field by field instead of taking
 * either side whole.
 */
import { expect, test } from "vitest";
import { SettingsModel } from "@/model/settings/SettingsModel";
import { UserModel } from "@/model/sync/UserModel";
import { memoryServices } from "@/storage/testing/memoryServices";
import { MemoryCloud } from "@/sync/testing/MemoryCloud";
import { registerCloud } from "@/sync/testing/registerCloud";
import { UserDocument } from "./UserDocument";

const settingsWith = (change: Partial<SettingsModel>) => Object.assign(SettingsModel.defaults(), change);

test("a setting that was changed without a network holds, beside what another device has changed meanwhile", async () => {
  const { settings } = await memoryServices();
  const cloud = new MemoryCloud();
  registerCloud(cloud);
  // The constructor locates its services at once, so they are registered before.
  const document = new UserDocument();
  await document.create(UserModel.create("ann@example.org", [], { uid: "ann" }));
  const { streakShow, timeFormat24 } = SettingsModel.defaults();
  // Saved without a push, so it differs from what create remembered, and pull counts it as unsent.
  await settings.save(settingsWith({ streakShow: !streakShow }));
  // Here streakShow still has its default, which would undo the local change if it won.
  cloud.document!.settings = settingsWith({ timeFormat24: !timeFormat24 }).toJson();
  await document.pull();
  expect(await settings.get()).toMatchObject({ streakShow: !streakShow, timeFormat24: !timeFormat24 });
});
