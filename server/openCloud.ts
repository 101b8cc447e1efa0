import { join } from "node:path";
import { getMigrations } from "better-auth/db/migration";
import { type Context, Hono } from "hono";
import { createMiddleware } from "hono/factory";
import { sql } from "kysely";
import { generateVAPIDKeys } from "web-push";
import { accountPages } from "./accounts/accountPages.ts";
import { ADDRESS_HEADER, clientAddress } from "./accounts/clientAddress.ts";
import { createAccounts } from "./accounts/createAccounts.ts";
import { eraseReader, forgetErasedReaders } from "./accounts/eraseReader.ts";
import { fewAtOnce } from "./accounts/fewAtOnce.ts";
import { providerIdsOf } from "./accounts/findProviders.ts";
import { inTurn } from "./accounts/inTurn.ts";
import { type ReaderEnv, requireReader } from "./accounts/requireReader.ts";
import { userDocument } from "./accounts/userDocument.ts";
import { ChangeLog } from "./changes/ChangeLog.ts";
import { changeRoutes } from "./changes/changeRoutes.ts";
import { LiveNews } from "./changes/LiveNews.ts";
import { liveRoute } from "./changes/liveRoute.ts";
import { diagnosticRoutes } from "./diagnostics/diagnosticRoutes.ts";
import { DiskFiles } from "./files/DiskFiles.ts";
import { fileRoutes } from "./files/fileRoutes.ts";
import { S3Files } from "./files/S3Files.ts";
import { Backups } from "./functions/Backups.ts";
import { functionRoutes } from "./functions/functionRoutes.ts";
import { limitBody } from "./guards/limitBody.ts";
import { onlyOwnPages } from "./guards/onlyOwnPages.ts";
import { safetyHeaders } from "./headers.ts";
import { Refusal } from "./Refusal.ts";
import { readForm } from "./readBody.ts";
import { remoteSettings } from "./remoteSettings.ts";
import type { ServerSettings } from "./settings.ts";
import { isDiskFull, SetupError } from "./setup/SetupError.ts";
import { AccountRoom } from "./storage/AccountRoom.ts";
import { openDatabase } from "./storage/openDatabase.ts";
import { prepareTables } from "./storage/prepareTables.ts";
import { SpareRoom } from "./storage/SpareRoom.ts";
import { keptValue, signingSecret } from "./storage/signingSecret.ts";
import { tidyUp, tidyUpDaily } from "./storage/tidyUp.ts";
import { textToken } from "./textToken.ts";
import { type PushKeys, WakeUps } from "./wakeUps/WakeUps.ts";
import { wakeUpRoutes } from "./wakeUps/wakeUpRoutes.ts";

/** Of each reader, at once. */
const MOST_UPLOADS = 50;
const MOST_REQUESTS = 8;

export type Cloud = Awaited<ReturnType<typeof openCloud>>;

/** Accounts, and what readers keep on the server, below "/api". Nothing of it is held in memory alone. */
export async function openCloud(settings: ServerSettings, askPushService?: typeof fetch) {
  const commonHeaders = {
    ...safetyHeaders(settings),
    // By this the app tells our answers from those of a hotel's log-in page.
    Cloud: "1",
    "Cache-Control": "no-store",
  };
  const spareRoom = new SpareRoom(settings.data);
  const database = openDatabase(settings);
  const { db } = database;
  const accounts = await prepareTables(database, async () => {
    const made = createAccounts(database, await signingSecret(db), settings);
    const { runMigrations } = await getMigrations(made.options);
    await runMigrations();
    return made;
  });
  const files = settings.s3 ? new S3Files(settings.s3) : new DiskFiles(join(settings.data, "files"));
  const room = new AccountRoom(db, files, settings.limits);
  const changes = new ChangeLog(db, database.type, room);
  const backups = new Backups(db, files, changes);
  const news = new LiveNews(db);
  const pushKeys: PushKeys = JSON.parse(
    await keptValue(db, "push_keys", () => JSON.stringify(generateVAPIDKeys())),
  );
  const contact = `mailto:postmaster@${new URL(settings.address).hostname}`;
  const wakeUps = new WakeUps(db, pushKeys, contact, askPushService);
  const erasure = { db, files, changes, news, accounts };
  const cookieRenamedAt = Number(await keptValue(db, "cookie_renamed_at", () => String(Date.now())));

  const needsRoom = createMiddleware(async (c, next) => {
    const isElsewhere = c.req.path.startsWith("/api/files/") ? settings.s3 : settings.databaseUrl;
    const size = Number(c.req.header("Content-Length") ?? 0);
    const isUrgent = ["GET", "HEAD", "DELETE"].includes(c.req.method) || LEADS_TO_ROOM.test(c.req.path);
    if (!isElsewhere && !spareRoom.hasRoomFor(size, isUrgent)) return c.json({ error: "disk-full" }, 507);
    await next();
  });

  const forReaders = new Hono<ReaderEnv>()
    .use(requireReader(accounts, db, cookieRenamedAt))
    .route("/live", liveRoute(news))
    // On their way to a bucket, small files are held in memory.
    .put("/files/*", fewAtOnce(MOST_UPLOADS), needsRoom)
    .route("/files", fileRoutes(files, room, settings.limits))
    // All else is held as a whole. There is room for a change of the full size.
    .use(fewAtOnce(MOST_REQUESTS))
    .use(limitBody(Math.max(settings.limits.change, 1024 * 1024) * 2))
    .route("/functions", functionRoutes(backups, changes))
    .post("/functions/delete_user", async (c) => {
      await eraseReader(c.var.uid, erasure, c.req.header("Device"));
      return c.json({ success: true });
    })
    .use(inTurn())
    // Many that waited for their turn could have seen the same room.
    .use(needsRoom)
    .route("/user", userDocument(db, news))
    .route("/changes", changeRoutes(changes, news, settings.limits))
    .get("/providers", async (c) => {
      const { internalAdapter } = await accounts.$context;
      return c.json({ providerIds: providerIdsOf(await internalAdapter.findAccounts(c.var.uid)) });
    })
    .route("/", diagnosticRoutes(room))
    .delete("/backups/:id", async (c) => {
      await backups.delete(c.var.uid, c.req.param("id"));
      return c.json({ ok: true });
    });

  /** The accounts answer on their own, without what was set before. */
  async function askAccounts(c: Context, request: Request): Promise<Response> {
    request.headers.set(ADDRESS_HEADER, clientAddress(c, settings.trustProxy));
    const answer = await accounts.handler(request);
    for (const [name, value] of Object.entries(commonHeaders)) answer.headers.set(name, value);
    return answer;
  }

  function askByPost(c: Context, path: string, body: object): Promise<Response> {
    const headers = { "Content-Type": "application/json", Origin: settings.address };
    const request = { method: "POST", headers, body: JSON.stringify(body) };
    return askAccounts(c, new Request(`${settings.address}/api/auth/${path}`, request));
  }

  const routes = new Hono()
    .basePath("/api")
    .use(async (c, next) => {
      for (const [name, value] of Object.entries(commonHeaders)) c.header(name, value);
      await next();
    })
    .use(onlyOwnPages(settings.address))
    .on(
      ["POST"],
      ["/auth/*", "/account/*", "/functions/find_user_by_email", "/text-token"],
      limitBody(64 * 1024),
    )
    .use(needsRoom)
    .on(["GET", "POST"], "/auth/*", async (c) => {
      if (!OFFERED.test(c.req.path)) return c.json({ error: "not-offered" }, 404);
      // As a whole: the accounts would log each one that is cut off as a fault.
      const body = c.req.method === "POST" ? await c.req.arrayBuffer() : undefined;
      return askAccounts(c, new Request(c.req.raw, { body }));
    })
    .post("/functions/find_user_by_email", async (c) => {
      const { email = "" } = await readForm(c);
      return askByPost(c, "find-providers", { email });
    })
    .route("/settings", remoteSettings(settings))
    .route("/text-token", textToken(settings))
    .route("/wake-ups", wakeUpRoutes(wakeUps, pushKeys.publicKey, settings))
    .route("/account", accountPages(accounts, askByPost))
    .route("/", forReaders)
    .onError((error, c) => {
      if (error instanceof Refusal) return c.json({ error: error.code }, error.status);
      // Nobody waits for an answer.
      if (c.req.raw.signal.aborted) return c.json({ error: "cut-off" }, 400);
      if (isDiskFull(error)) {
        spareRoom.giveUp();
        return c.json({ error: "disk-full" }, 507);
      }
      console.error(
        `${c.req.method} ${c.req.path} failed:`,
        error instanceof SetupError ? error.message : error,
      );
      return c.json({ error: "failed" }, 500);
    });

  const stopTidying = tidyUpDaily(async () => {
    await tidyUp(db, files);
    await forgetErasedReaders(erasure);
  });
  return {
    routes,
    accounts,
    backups,
    news,
    db,
    files,
    changes,
    async close() {
      stopTidying();
      news.close();
      wakeUps.close();
      // Whoever copies the database alone gets all of it, then.
      if (database.type === "sqlite") await sql`pragma wal_checkpoint(truncate)`.execute(db);
      await db.destroy();
    },
  };
}

/** What the app and the providers ask. The accounts would write down each made-up address, to count how often it is asked. */
const OFFERED =
  /^\/api\/auth\/(get-session|sign-(up|in)\/email|sign-out|send-verification-email|request-password-reset|callback\/(google|apple)|error)$/;

/** On a full disk, readers can still reach their accounts and delete. */
const LEADS_TO_ROOM = /^\/api\/(auth|account|functions\/(find|delete)_|text-token)/;
