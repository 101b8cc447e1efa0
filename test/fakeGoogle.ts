import type { AddressInfo } from "node:net";
import { serve } from "@hono/node-server";
import { Hono } from "hono";
import { cors } from "hono/cors";

interface StoredFile {
  id: string;
  name: string;
  mimeType?: string;
  parents: string[];
  createdTime: string;
  content: Buffer;
}

/** Answers as Google does to whoever signs in for backups, and keeps their files in memory. */
export async function startFakeGoogle() {
  const files = new Map<string, StoredFile>();
  const uploads = new Map<string, { about: Partial<StoredFile>; size: number; parts: Buffer[] }>();
  let ids = 0;
  let token = "token-1";
  const drive = { isFull: false, isBroken: false };
  const store = (about: Partial<StoredFile>, content = Buffer.alloc(0)) => {
    const id = `file${++ids}`;
    const createdTime = new Date(Date.now() + ids).toISOString();
    const file = { name: "", parents: [], ...about, id, createdTime, content };
    files.set(id, file);
    return { id };
  };
  const listed = ({ content, ...about }: StoredFile) => ({ ...about, size: String(content.length) });

  const claims = { email: "reader@example.org", name: "A Reader", picture: "" };
  const signed = `.${Buffer.from(JSON.stringify(claims)).toString("base64url")}.`;
  const app = new Hono()
    .get("/o/oauth2/v2/auth", (c) => {
      const { redirect_uri, state } = c.req.query();
      return c.redirect(`${redirect_uri}?code=code&state=${state}`);
    })
    .post("/token", async (c) => {
      const { grant_type, refresh_token } = await c.req.parseBody();
      if (grant_type === "refresh_token" && refresh_token !== "lasting") {
        return c.json({ error: "invalid_grant" }, 400);
      }
      return c.json({ access_token: token, expires_in: 3600, refresh_token: "lasting", id_token: signed });
    })
    .post("/revoke", (c) => c.body(null))
    .use(cors({ origin: (origin) => origin, exposeHeaders: ["Location", "Range"] }))
    .put("/upload/:id", async (c) => {
      const upload = uploads.get(c.req.param("id"))!;
      const arrived = () => Buffer.concat(upload.parts).length;
      const [, from, size] = /^bytes (\d+|\*).*\/(\d+)$/.exec(c.req.header("Content-Range")!)!;
      const part = Buffer.from(await c.req.arrayBuffer());
      if (from !== "*") {
        const isLast = arrived() + part.length === Number(size);
        if (Number(from) !== arrived() || (part.length % 262_144 !== 0 && !isLast)) return c.body(null, 400);
        upload.parts.push(part);
      }
      if (arrived() === Number(size) && drive.isFull)
        return c.json({ error: { code: 403, errors: [{ reason: "storageQuotaExceeded" }] } }, 403);
      if (arrived() === Number(size)) return c.json(store(upload.about, Buffer.concat(upload.parts)));
      if (arrived() > 0) c.header("Range", `bytes=0-${arrived() - 1}`);
      return c.body(null, 308 as never);
    })
    .use(async (c, next) => {
      if (c.req.header("Authorization") !== `Bearer ${token}`) return c.json({ error: {} }, 401);
      return next();
    })
    .use("/drive/v3/files/:id", async (c, next) => {
      if (drive.isBroken) return c.json({ error: { code: 500 } }, 500);
      return files.has(c.req.param("id")) ? next() : c.json({ error: { code: 404 } }, 404);
    })
    .get("/drive/v3/about", (c) => c.json({ storageQuota: { limit: "16106127360", usage: "1234567890" } }))
    .get("/drive/v3/files", (c) => {
      const { q = "" } = c.req.query();
      const [, name] = /name = '([^']+)'/.exec(q) ?? [];
      const parents = [...q.matchAll(/'(\w+)' in parents/g)].map(([, id]) => id!);
      const found = [...files.values()].filter(
        (file) =>
          (file.mimeType === undefined) === q.includes("mimeType !=") &&
          (!name || file.name === name) &&
          (parents.length === 0 || file.parents.some((id) => parents.includes(id))),
      );
      return c.json({ files: found.map(listed).reverse() });
    })
    .post("/drive/v3/files", async (c) => c.json(store(await c.req.json())))
    .post("/upload/drive/v3/files", async (c) => {
      const id = String(++ids);
      uploads.set(id, { about: await c.req.json(), size: 0, parts: [] });
      c.header("Location", `${new URL(c.req.url).origin}/upload/${id}`);
      return c.body(null);
    })
    .get("/drive/v3/files/:id", (c) => c.body(new Uint8Array(files.get(c.req.param("id"))!.content)))
    .patch("/drive/v3/files/:id", async (c) => {
      Object.assign(files.get(c.req.param("id"))!, await c.req.json());
      return c.json({});
    })
    .delete("/drive/v3/files/:id", (c) => {
      files.delete(c.req.param("id"));
      return c.body(null, 204);
    });

  interface FakeGoogle {
    url: string;
    files: typeof files;
    /** What goes wrong there. */
    drive: typeof drive;
    endAccess(): void;
    stop(): void;
  }
  return new Promise<FakeGoogle>((resolve) => {
    const server = serve({ fetch: app.fetch, port: 0 }, ({ port }: AddressInfo) =>
      resolve({
        url: `http://localhost:${port}`,
        files,
        drive,
        endAccess: () => {
          token = `token-${++ids}`;
        },
        stop: () => server.close(),
      }),
    );
  });
}
