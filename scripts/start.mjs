import { buildIfChanged } from "./buildIfChanged.mjs";
import { installPackages } from "./installPackages.mjs";

installPackages();
buildIfChanged();

const { tsImport } = await import("tsx/esm/api");
await tsImport("../server/main.ts", import.meta.url);
