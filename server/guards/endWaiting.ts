import type { IncomingMessage, Server, ServerResponse } from "node:http";

/**
 * Of several requests on one line, Node tells only the first when the line ends: the others would keep what they hold for
 * ever. Browsers and proxies send none ahead, so who sends many is hung up on.
 */
export function endWaiting(server: Server): void {
  server.on("request", ({ socket }: IncomingMessage, answer: ServerResponse) => {
    if (answer.socket) return;
    const end = () => void answer.emit("close");
    if (socket.listenerCount("close") >= socket.getMaxListeners()) socket.destroy();
    if (socket.destroyed) return end();
    socket.once("close", end);
    answer.once("socket", () => socket.off("close", end));
  });
}
