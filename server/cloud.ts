import { Hono } from "hono";
import { type AddressCheck, fetchPicture } from "./fetchPicture.ts";
import { isPublicAddress } from "./publicAddress.ts";

/** What the app asks of its server while it runs. */
export function createCloud(mayVisit: AddressCheck = isPublicAddress): Hono {
  return new Hono().get("/picture", async (c) => {
    try {
      const { type, content } = await fetchPicture(c.req.query("url") ?? "", mayVisit);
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
