import { locate } from "@/platform/locator";
import { MainDatabase } from "../databases";

/**
 * Runs work that takes data in, or tidies up among pictures and copies: one at a time, whatever the tab. A tab that is
 * taken over may still be writing files for a moment.
 */
export async function whileCopiesRest<R>(work: () => Promise<R>): Promise<R> {
  // Tests run without a browser, one after the other.
  const locks = globalThis.navigator?.locks;
  return locks ? locks.request("verolind-copies", work) : work();
}

/** Ends such work once another tab has taken over: that one waits for it before it opens. */
export async function checkStillOurs(): Promise<void> {
  const db = await locate(MainDatabase).database();
  await db.query("select 1");
}
