import type { Generated } from "kysely";

/** Besides these, `better-auth` keeps its own: user, session, account, verification, rateLimit. */
export interface Tables {
  /** One of them, which only it writes. */
  session: { token: string; userId: string; createdAt: string | Date; expiresAt: string | Date };
  cloud_user: {
    uid: string;
    /** The user's document; null until the app writes one. */
    doc: string | null;
    doc_time: Generated<number>;
    /** The time of the last change that was taken: the next one gets a later one. */
    last_time: Generated<number>;
    /** Erased, but for the word to the other devices that it is. */
    is_deleted: Generated<number>;
  };
  change: {
    uid: string;
    id: string;
    uploaded_at: number;
    doc: string;
  };
  device: { uid: string; id: string; doc: string };
  fail_log: { uid: string; id: string; doc: string; expires_at: number };
  backup: {
    uid: string;
    id: string;
    kind: "data" | "archive";
    made_at: number;
    device: string;
    reason: string;
  };
  wake_up: {
    endpoint: string;
    /** When to look at it next. */
    time: number;
    /** All times that the app has named, as JSON. Rows of older versions have none: there each time had its own. */
    plan: string | null;
  };
  /** How much each reader stores, and what is on its way in: see `AccountRoom`. */
  room: { uid: string; id: string; bytes: number; time: number };
  server_value: { name: string; value: string };
}
