import { existsSync, lchownSync, statSync } from "node:fs";
import { resolve } from "node:path";
import { openCloud } from "../server/openCloud.ts";
import { checkStorage } from "../server/setup/checkServices.ts";
import { keepPrivate } from "../server/setup/keepPrivate.ts";
import { loadSettings } from "../server/setup/loadSettings.ts";
import { explainSetup, SetupError } from "../server/setup/SetupError.ts";

/** `npm run restore -- ann@example.org` lists the kept copies of an account; with the number of one, it puts that back. */
const [email = "", id] = process.argv.slice(2);
const settings = await loadSettings();
keepPrivate(settings.data);
const file = resolve(settings.data, "cloud.db");
const { host = "", pathname = "" } = settings.databaseUrl ? new URL(settings.databaseUrl) : {};
const place = settings.databaseUrl ? `the database ${decodeURIComponent(host + pathname)}` : file;
await explainSetup(async () => {
  if (!settings.databaseUrl && !existsSync(file)) throw new SetupError("DATA", `There is no ${file}`);
  await checkStorage(settings);
});
const { accounts, backups, news, close } = await explainSetup(() => openCloud(settings));
const { internalAdapter } = await accounts.$context;
// Files that belong to root would be out of the server's reach. Only now all modules are loaded, which may lie in root's folder.
const made = [file, resolve(settings.data, "files")].find(existsSync);
if (made && process.getuid?.() === 0) {
  const { uid, gid } = statSync(made);
  // Opening may have made this one. SQLite gives its own files to whom the database belongs.
  const spareRoom = resolve(settings.data, "spare-room");
  if (existsSync(spareRoom)) lchownSync(spareRoom, uid, gid);
  process.setgid?.(gid);
  process.setuid?.(uid);
}

try {
  const found = await internalAdapter.findUserByEmail(email.toLowerCase());
  if (!found) throw new Error(`Nobody in ${place} has the address "${email}"`);
  const kept = await backups.restorable(found.user.id);
  const chosen = kept[Number(id) - 1];
  if (id && !chosen) throw new Error(`There is no copy number ${id}`);
  if (chosen) {
    await backups.restore(found.user.id, chosen.id, news);
    console.log("Done. The reader's devices fetch these data when they are opened.");
    console.log("What was there before is the first copy of the list now.");
  } else {
    for (const [index, { made_at, reason }] of kept.entries())
      console.log(`${index + 1}  ${new Date(made_at).toISOString()}  ${reason}`);
    console.log(kept.length > 0 ? `\nnpm run restore -- ${email} NUMBER` : "There are no copies yet.");
  }
} catch (error) {
  console.error((error as Error).message);
  process.exitCode = 1;
} finally {
  await close();
}
