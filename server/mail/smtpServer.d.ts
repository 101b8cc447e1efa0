declare module "smtp-server" {
  import type { Server } from "node:net";
  import type { Readable } from "node:stream";

  interface Session {
    envelope: { rcptTo: { address: string }[] };
  }

  export class SMTPServer {
    constructor(options: {
      disabledCommands?: string[];
      secure?: boolean;
      key?: string;
      cert?: string;
      allowInsecureAuth?: boolean;
      logger?: boolean;
      onAuth?(login: { password: string }, session: Session, done: (error: Error) => void): void;
      onData?(stream: Readable, session: Session, done: () => void): void;
    });
    server: Server;
    listen(port: number, host: string, listening: () => void): void;
    on(event: "error", listener: () => void): void;
    close(): void;
  }
}
