import { join } from "node:path";
import { Hono } from "hono";
import { clientAddress } from "../accounts/clientAddress.ts";
import { Turns, TurnsOfEach } from "../guards/Turns.ts";
import { takeWithAnswer } from "../guards/takeWithAnswer.ts";
import type { FindAddress } from "../relay/askStore.ts";
import { serveParserScripts } from "../relay/parserScripts.ts";
import { createRelay } from "../relay/relay.ts";
import type { ServerSettings } from "../settings.ts";
import { connectDrive } from "./drive.ts";
import { fetchPicture } from "./fetchPicture.ts";
import { isPublicAddress } from "./publicAddress.ts";
import type { AddressCheck } from "./visit.ts";

/** A picture may be large, and is held as a whole. */
const MOST_PICTURES_AT_ONCE = 24;
const MOST_OF_A_READER = 6;

/** What the server fetches from outside for the app: a browser lets a page speak only to its own server. */
export function outsideRoutes(
  settings: ServerSettings,
  mayVisit: AddressCheck = isPublicAddress,
  findStore?: FindAddress,
): Hono {
  const turns = new Turns(MOST_PICTURES_AT_ONCE);
  const turnsOfReaders = new TurnsOfEach(MOST_OF_A_READER);
  return new Hono()
    .route("/api/drive", connectDrive(settings))
    .route("/", createRelay(settings, findStore, mayVisit))
    .route("/", serveParserScripts(join(settings.data, "js_parsers")))
    .get("/picture", async (c) => {
      // Ends when the client leaves.
      const { signal } = c.req.raw;
      try {
        const link = c.req.query("url") ?? "";
        const fetchNext = () => turns.take(signal, () => fetchPicture(link, mayVisit, signal));
        const reader = clientAddress(c, settings.trustProxy);
        const { type, content } = await takeWithAnswer(c, turnsOfReaders, reader, fetchNext);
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
