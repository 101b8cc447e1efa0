import type { Server } from "node:http";
import type { AddressInfo } from "node:net";
import { connect } from "node:net";
import { serve } from "@hono/node-server";
import { Hono } from "hono";
import { expect, test } from "vitest";
import { endWaiting } from "./endWaiting.ts";
import { TurnsOfEach } from "./Turns.ts";
import { takeWithAnswer } from "./takeWithAnswer.ts";

/** More than a connection takes up by itself. */
const LARGE = new Uint8Array(12 * 1024 * 1024);

test("who asks for much and takes none of it gets little, until he leaves; others get theirs", async () => {
  const turns = new TurnsOfEach(2);
  const answered: string[] = [];
  const app = new Hono().get("/:name", async (c) => {
    const name = c.req.param("name");
    await takeWithAnswer(c, turns, name, async () => void answered.push(name));
    return c.body(LARGE);
  });
  const server = serve({ fetch: app.fetch, port: 0 });
  endWaiting(server as Server);
  await new Promise((listening) => server.once("listening", listening));
  const { port } = server.address() as AddressInfo;
  const greedy = Array.from({ length: 5 }, () => {
    const socket = connect(port).pause();
    socket.write("GET /ann HTTP/1.1\r\nHost: localhost\r\n\r\n");
    return socket;
  });
  await expect.poll(() => answered).toHaveLength(2);
  for (const _ of [1, 2, 3]) {
    const answer = await fetch(`http://localhost:${port}/ben`);
    expect((await answer.arrayBuffer()).byteLength).toBe(LARGE.length);
  }
  expect(answered).toEqual(["ann", "ann", "ben", "ben", "ben"]);
  for (const socket of greedy) socket.destroy();
  const { status } = await fetch(`http://localhost:${port}/ann`);
  expect(status).toBe(200);

  // Sent ahead on one line, none of them may keep its place when that ends.
  const ahead = connect(port).pause();
  ahead.write("GET /eve HTTP/1.1\r\nHost: localhost\r\n\r\n".repeat(4));
  await expect.poll(() => answered.filter((name) => name === "eve")).toHaveLength(2);
  ahead.destroy();
  expect((await fetch(`http://localhost:${port}/eve`)).status).toBe(200);
  const flood = connect(port).on("error", () => {});
  flood.write("GET /dan HTTP/1.1\r\nHost: localhost\r\n\r\n".repeat(100));
  await new Promise((ended) => flood.once("close", ended));
  expect((await fetch(`http://localhost:${port}/dan`)).status).toBe(200);
  server.close();
});
