declare module "smtp-server" {
  import type { Server } from "node:net";
  import type { Readable } from "node:stream";

  interface Session {
    envelope: { rcptTo: { address: string }[] };
  }

  export class SMTPServer {
    constructor(options: {
      disabledCommands?: string[];
      logger?: boolean;
      onData(stream: Readable, session: Session, done: () => void): void;
    });
    server: Server;
    listen(port: number, host: string, listening: () => void): void;
    close(): void;
  }
}
