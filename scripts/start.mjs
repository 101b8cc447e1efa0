import { buildIfChanged } from "./buildIfChanged.mjs";
import { installPackages } from "./installPackages.mjs";

installPackages();
const { tsImport } = await import("tsx/esm/api");
// A mistake in the settings is told before the long work, and the app is built with some of them, too.
const { loadSettings } = await tsImport("../server/setup/loadSettings.ts", import.meta.url);
await loadSettings();
buildIfChanged();
await tsImport("../server/main.ts", import.meta.url);
