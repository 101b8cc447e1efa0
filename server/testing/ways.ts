import { openTestCloud } from "./openTestCloud.ts";
import { findPostgres, startPostgres } from "./startPostgres.ts";
import { startS3 } from "./startS3.ts";

export type TestCloud = Awaited<ReturnType<typeof openTestCloud>>;

/** Two instances of the server, or the same one twice. */
export interface OpenClouds {
  clouds: [TestCloud, TestCloud];
  close(): Promise<void>;
}

async function openInOneFolder(
  env: Record<string, string> = {},
  askPushService?: typeof fetch,
): Promise<OpenClouds> {
  const cloud = await openTestCloud(env, askPushService);
  return { clouds: [cloud, cloud], close: cloud.close };
}

const openAtScale: typeof openInOneFolder = async (env, askPushService) => {
  const [postgres, s3] = [startPostgres(), await startS3()];
  const open = () => openTestCloud({ ...env, DATABASE_URL: postgres.url, ...s3.env }, askPushService);
  const clouds = await Promise.all([open(), open()]);
  const close = async () => {
    for (const cloud of clouds) await cloud.close();
    postgres.stop();
    await s3.stop();
  };
  return { clouds, close };
};

/** How the server can keep what it has; `describe.each` takes them. */
export const ways = [
  { name: "in one folder", open: openInOneFolder, isPossible: true },
  { name: "on PostgreSQL and a file store, two instances", open: openAtScale, isPossible: !!findPostgres() },
];
