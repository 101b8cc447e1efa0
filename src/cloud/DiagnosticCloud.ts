import { locate } from "@/platform/locator";
import { CloudConnection } from "./CloudConnection";

type JsonMap = Record<string, unknown>;

/** What helps to find out why a device can't send its changes. Failure logs expire after 30 days. */
export class DiagnosticCloud {
  constructor(private readonly connection = locate(CloudConnection)) {}

  async putDevice(id: string, info: JsonMap): Promise<void> {
    await this.connection.ask(`devices/${encodeURIComponent(id)}`, { method: "PUT", json: info });
  }

  async putFailLog(key: string, log: JsonMap): Promise<void> {
    await this.connection.ask(`fail-logs/${encodeURIComponent(key)}`, { method: "PUT", json: log });
  }
}
