import { isIPv6 } from "node:net";
import { getConnInfo } from "@hono/node-server/conninfo";
import type { Context } from "hono";

/** Set by this server alone: whatever a client sends under this name is replaced. */
export const ADDRESS_HEADER = "x-client-address";

/** Where a request comes from: by it, whoever tries too often is slowed down, and nobody else. */
export function clientAddress(c: Context, trustProxy: boolean): string {
  // The last one is what the proxy in front saw; those before it can be made up.
  const forwarded = trustProxy && c.req.header("x-forwarded-for")?.split(",").at(-1)?.trim();
  // There is no socket when tests ask the server directly.
  return placeOf(forwarded || (c.env?.incoming && getConnInfo(c).remote.address) || "127.0.0.1");
}

/** Who has one IPv6 address has 2^64 of them, all with the same first half. */
function placeOf(address: string): string {
  const plain = address.replace(/^::ffff:(?=[\d.]+$)/i, "");
  if (!isIPv6(plain)) return plain;
  const [start = ""] = plain.split("::");
  return `${[...start.split(":"), 0, 0, 0, 0]
    .slice(0, 4)
    .map((part) => part || 0)
    .join(":")}::`;
}
