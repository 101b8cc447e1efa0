import { locate } from "@/platform/locator";
import { MainDatabase } from "../databases";

/** The names of shops, or of lenders, as older versions stored them, in the order of entry. */
export async function readOlderPlaces(store: "purchase_from" | "rental_from"): Promise<string[]> {
  const db = await locate(MainDatabase).database();
  const rows = await db.query(`select value ->> 'from' from ${store} where json_valid(value) order by key`);
  return rows.flat().filter((name) => typeof name === "string" && name !== "") as string[];
}
