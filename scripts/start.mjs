import { installPackages } from "./installPackages.mjs";
import { run } from "./run.mjs";

installPackages();
run("npm", "run", "--silent", "build");

const { tsImport } = await import("tsx/esm/api");
await tsImport("../server/main.ts", import.meta.url);
