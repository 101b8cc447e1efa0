export const READ_STATUSES = ["NOT_STARTED", "READING", "PAUSE", "DONE", "GIVE_UP"] as const;
export type ReadStatus = (typeof READ_STATUSES)[number];
