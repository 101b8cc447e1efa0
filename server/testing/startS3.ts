import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import S3rver from "s3rver";

/** A file store of its own, as the big ones in the web are. Gives the settings that lead to it. */
export async function startS3() {
  const folder = mkdtempSync(join(tmpdir(), "verolind-s3-"));
  const server = new S3rver({
    port: 0,
    address: "127.0.0.1",
    silent: true,
    directory: folder,
    configureBuckets: [{ name: "verolind", configs: [] }],
  });
  const { port } = await server.run();
  return {
    env: { S3_URL: `http://127.0.0.1:${port}/verolind`, S3_KEY_ID: "S3RVER", S3_SECRET: "S3RVER" },
    async stop() {
      await server.close();
      rmSync(folder, { recursive: true, force: true });
    },
  };
}
