import { once } from "node:events";
import { createServer } from "node:net";

/** A port that nobody has, for a server that has to know its address before it starts. */
export async function findPort(): Promise<number> {
  const server = createServer().listen(0);
  await once(server, "listening");
  const { port } = server.address() as { port: number };
  server.close();
  await once(server, "close");
  return port;
}
