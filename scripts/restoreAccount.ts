import { openCloud } from "../server/openCloud.ts";
import { readSettings } from "../server/settings.ts";

/** `npm run restore -- ann@example.org` lists the kept copies of an account; with the number of one, it puts that back. */
const [email = "", id] = process.argv.slice(2);
const { accounts, backups, news, close } = await openCloud(readSettings(process.env));
try {
  const { internalAdapter } = await accounts.$context;
  const found = await internalAdapter.findUserByEmail(email.toLowerCase());
  if (!found) throw new Error(`Nobody has the address "${email}"`);
  const kept = await backups.list(found.user.id);
  const chosen = kept[Number(id) - 1];
  if (id && !chosen) throw new Error(`There is no copy number ${id}`);
  if (chosen) {
    await backups.restore(found.user.id, chosen.id, news);
    console.log("Done. The reader's devices fetch these data when they are opened.");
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
