import { join } from "node:path";
import { Hono } from "hono";
import { connectDrive } from "./drive.ts";
import { type AddressCheck, fetchPicture } from "./fetchPicture.ts";
import { isPublicAddress } from "./publicAddress.ts";
import type { FindAddress } from "./relay/askStore.ts";
import { serveParserScripts } from "./relay/parserScripts.ts";
import { createRelay } from "./relay/relay.ts";
import type { ServerSettings } from "./settings.ts";
import { Turns } from "./Turns.ts";

/** A picture may be large, and is held as a whole. */
const MOST_PICTURES_AT_ONCE = 16;

/** What the server fetches from outside for the app: a browser lets a page speak only to its own server. */
export function outsideRoutes(
  settings: ServerSettings,
  mayVisit: AddressCheck = isPublicAddress,
  findStore?: FindAddress,
): Hono {
  const turns = new Turns(MOST_PICTURES_AT_ONCE);
  return new Hono()
    .route("/api/drive", connectDrive(settings))
    .route("/", createRelay(settings, findStore))
    .route("/", serveParserScripts(join(settings.data, "js_parsers")))
    .get("/picture", async (c) => {
      // Ends when the client leaves.
      const { signal } = c.req.raw;
      try {
        const link = c.req.query("url") ?? "";
        const { type, content } = await turns.take(signal, () => fetchPicture(link, mayVisit, signal));
        return c.body(content, 200, {
          "Content-Type": type,
          "Cache-Control": "private, max-age=86400",
        });
      } catch {
        // Always the same words: the reasons would tell strangers about the network that the server stands in.
        return c.text("There is no picture to be had there.", 502, { "Cache-Control": "no-store" });
      }
    });
}
