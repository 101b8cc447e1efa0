import { createHash } from "node:crypto";
import { AwsClient } from "aws4fetch";
import type { ServerSettings } from "../settings.ts";
import { CutOffError, type FileEntry, type FileStore, type StoredFile } from "./FileStore.ts";

const SMALL = 1024 * 1024;
const MOST_DELETIONS = 1000;

/** Files in a bucket, whose address ends in its name: several instances of the server share them. */
export class S3Files implements FileStore {
  private readonly client: AwsClient;
  private readonly url: string;

  constructor({ url, region, accessKeyId, secretAccessKey }: NonNullable<ServerSettings["s3"]>) {
    this.url = url;
    this.client = new AwsClient({ accessKeyId, secretAccessKey, region, service: "s3", retries: 3 });
  }

  async put(path: string, content: ReadableStream<Uint8Array>, size: number): Promise<void> {
    if (size <= SMALL) {
      const whole = await new Response(content).arrayBuffer();
      if (whole.byteLength !== size) throw new CutOffError(`${whole.byteLength} bytes in place of ${size}`);
      await checked(await this.client.fetch(this.address(path), { method: "PUT", body: whole }));
      return;
    }
    // A stream can be sent only once, so there is no second try here.
    const headers = { "Content-Length": String(size), "X-Amz-Content-Sha256": "UNSIGNED-PAYLOAD" };
    const request = await this.client.sign(this.address(path), { method: "PUT", headers });
    const init = { method: "PUT", headers: request.headers, body: content, duplex: "half" } as RequestInit;
    await checked(await fetch(request.url, init));
  }

  async get(path: string): Promise<StoredFile | null> {
    const answer = await this.client.fetch(this.address(path));
    if (answer.status === 404) return null;
    await checked(answer);
    return { size: Number(answer.headers.get("Content-Length")), content: answer.body! };
  }

  async size(path: string): Promise<number | null> {
    const answer = await this.client.fetch(this.address(path), { method: "HEAD" });
    if (answer.status === 404) return null;
    await checked(answer);
    return Number(answer.headers.get("Content-Length"));
  }

  async delete(path: string): Promise<void> {
    const answer = await this.client.fetch(this.address(path), { method: "DELETE" });
    if (answer.status !== 404) await checked(answer);
  }

  list(folder: string): Promise<FileEntry[]> {
    return this.read(`${folder}/`, "/");
  }

  listAll(folder: string): Promise<FileEntry[]> {
    return this.read(`${folder}/`);
  }

  async copy(path: string, target: string): Promise<void> {
    const source = new URL(this.address(path)).pathname;
    const headers = { "X-Amz-Copy-Source": source };
    await checked(await this.client.fetch(this.address(target), { method: "PUT", headers }));
  }

  async deleteFolder(folder: string): Promise<void> {
    const names = (await this.listAll(folder)).map(({ name }) => name);
    for (let start = 0; start < names.length; start += MOST_DELETIONS) {
      const keys = names.slice(start, start + MOST_DELETIONS).map((name) => escapeXml(`${folder}/${name}`));
      const objects = keys.map((key) => `<Object><Key>${key}</Key></Object>`).join("");
      const body = `<Delete><Quiet>true</Quiet>${objects}</Delete>`;
      const headers = { "Content-MD5": createHash("md5").update(body).digest("base64") };
      const answer = await checked(
        await this.client.fetch(`${this.url}?delete`, { method: "POST", headers, body }),
      );
      // Of each that stays it tells why.
      const reason = fieldOf(await answer.text(), "Code");
      if (reason) throw new Error(`The file store deletes not all: ${reason}`);
    }
  }

  private address(path: string): string {
    return `${this.url}/${path.split("/").map(encodeURIComponent).join("/")}`;
  }

  private async read(prefix: string, delimiter?: string): Promise<FileEntry[]> {
    const entries: FileEntry[] = [];
    let next: string | undefined;
    do {
      const query = new URLSearchParams({ "list-type": "2", prefix });
      if (delimiter) query.set("delimiter", delimiter);
      if (next) query.set("continuation-token", next);
      const answer = await checked(await this.client.fetch(`${this.url}?${query}`));
      const text = await answer.text();
      for (const [, content] of text.matchAll(/<Contents>(.*?)<\/Contents>/gs)) {
        const name = fieldOf(content!, "Key")!.slice(prefix.length);
        if (name) entries.push({ name, size: Number(fieldOf(content!, "Size")) });
      }
      next = fieldOf(text, "NextContinuationToken");
    } while (next);
    return entries;
  }
}

const escapeXml = (text: string) =>
  text.replace(/[&<>"'\s]/g, (character) => `&#${character.charCodeAt(0)};`);

function fieldOf(xml: string, name: string): string | undefined {
  const found = new RegExp(`<${name}>(.*?)</${name}>`, "s").exec(xml)?.[1];
  return found
    ?.replace(/&#(x?)([\da-f]+);/gi, (_, x, code) => String.fromCodePoint(Number.parseInt(code, x ? 16 : 10)))
    .replaceAll("&lt;", "<")
    .replaceAll("&gt;", ">")
    .replaceAll("&quot;", '"')
    .replaceAll("&apos;", "'")
    .replaceAll("&amp;", "&");
}

async function checked(answer: Response): Promise<Response> {
  if (answer.ok) return answer;
  const reason = fieldOf(await answer.text(), "Code");
  throw new Error(`The file store answered ${answer.status}${reason ? ` (${reason})` : ""}`);
}
