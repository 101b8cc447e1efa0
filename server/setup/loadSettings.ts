import { accessSync, constants, existsSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { readSettings, type ServerSettings } from "../settings.ts";
import { explainSetup, SetupError } from "./SetupError.ts";

const FILE = fileURLToPath(new URL("../../.env", import.meta.url));

/** The settings that came with the command, and else those of the file ".env". A mistake in them ends the program. */
export function loadSettings(): Promise<ServerSettings> {
  return explainSetup(async () => {
    if (existsSync(FILE)) loadFile();
    return readSettings(process.env);
  });
}

function loadFile(): void {
  try {
    accessSync(FILE, constants.R_OK);
  } catch {
    throw new SetupError(FILE, "This user may not read it. Start as the one whom it belongs to");
  }
  process.loadEnvFile(FILE);
}
