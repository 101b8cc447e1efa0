import { installPackages } from "./installPackages.mjs";
import { run } from "./run.mjs";

installPackages();
console.log("Building the app ...");
run("npm", "run", "--silent", "build", "--", "--logLevel=error");

const { tsImport } = await import("tsx/esm/api");
await tsImport("../server/main.ts", import.meta.url);
