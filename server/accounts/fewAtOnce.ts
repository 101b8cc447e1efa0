import { createMiddleware } from "hono/factory";
import { TurnsOfEach } from "../guards/Turns.ts";
import { takeWithAnswer } from "../guards/takeWithAnswer.ts";
import type { ReaderEnv } from "./requireReader.ts";

/** So many requests of each reader go on at once: what they bring, and the answers to them, can be held in memory. */
export function fewAtOnce(most: number) {
  const places = new TurnsOfEach(most);
  return createMiddleware<ReaderEnv>((c, next) => takeWithAnswer(c, places, c.var.uid, next));
}
