import { createMiddleware } from "hono/factory";
import { TurnsOfEach } from "../Turns.ts";
import { takeWithAnswer } from "../takeWithAnswer.ts";
import type { ReaderEnv } from "./requireReader.ts";

/** Of each reader. What they bring, and the answers to them, is held in memory. */
const MOST_AT_ONCE = 8;

export function fewAtOnce() {
  const places = new TurnsOfEach(MOST_AT_ONCE);
  return createMiddleware<ReaderEnv>((c, next) => takeWithAnswer(c, places, c.var.uid, next));
}
