/*
 * Checks that country or language alone is enough for the silent camera, and that an unknown
 * country isn't.
 */
import { expect, test } from "vitest";
import { defaultOcrCameraType } from "./chooseOcrCamera";

test.each([
  ["US", "ja", "silentCamera"],
  ["KR", "en", "silentCamera"],
  ["US", "en", "defaultCamera"],
  [undefined, "en", "defaultCamera"],
])("the camera of a reader in %s who reads in %s", (country, language, camera) => {
  expect(defaultOcrCameraType(country, language)).toBe(camera);
});
