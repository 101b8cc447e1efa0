import { locate } from "@/platform/locator";
import { CloudConnection, CloudError } from "./CloudConnection";

type JsonMap = Record<string, unknown>;

/** The account's own document: the user, with the settings in one field. */
export class UserCloud {
  constructor(private readonly connection = locate(CloudConnection)) {}

  /** Null when the account has none yet. */
  async read(): Promise<JsonMap | null> {
    try {
      return await this.connection.ask("user");
    } catch (error) {
      if (error instanceof CloudError && error.code === "no-document") return null;
      throw error;
    }
  }

  /** `device` is the one that writes: it alone isn't told of the change. */
  async write(document: JsonMap, device: string): Promise<void> {
    await this.connection.ask("user", { method: "PUT", json: document, headers: { Device: device } });
  }

  /**
   * Each key may be a path: "settings.theme". Fails without a document, and with "changed" where it holds another value than
   * `expected` says.
   */
  async update(fields: JsonMap, device: string, expected?: { dbVersion: number }): Promise<void> {
    const path = expected ? `user?dbVersion=${expected.dbVersion}` : "user";
    await this.connection.ask(path, { method: "PATCH", json: fields, headers: { Device: device } });
  }
}
