import { locate } from "@/platform/locator";
import { CloudConnection, CloudError } from "./CloudConnection";

export interface CloudFile {
  name: string;
  size: number;
}

/** The account's files, under the paths that they have on the device. A large one takes as long as it takes. */
export class FileCloud {
  constructor(private readonly connection = locate(CloudConnection)) {}

  async put(path: string, content: Blob): Promise<void> {
    await this.connection.ask(addressOf(path), { method: "PUT", body: content, timeout: 0 });
  }

  /** Null when there is no such file. */
  async get(path: string): Promise<Blob | null> {
    try {
      const answer = await this.connection.request(addressOf(path), { timeout: 0 });
      return await answer.blob();
    } catch (error) {
      if (error instanceof CloudError && error.code === "object-not-found") return null;
      throw error;
    }
  }

  /** One that is gone already counts as deleted. */
  async delete(path: string): Promise<void> {
    await this.connection.ask(addressOf(path), { method: "DELETE" });
  }

  /** The files directly in a folder. */
  async list(folder: string): Promise<CloudFile[]> {
    return (await this.connection.ask<{ files: CloudFile[] }>(`${addressOf(folder)}/`)).files;
  }
}

const addressOf = (path: string) => `files/${path.split("/").map(encodeURIComponent).join("/")}`;
