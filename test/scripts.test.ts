import { readdirSync, readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { openBrowser, TOO_NEW } from "./browser";
import { startPage } from "./page";

test("a script that hangs or fills the memory is ended within seconds, while the page goes on", async () => {
  const server = await startPage("test/pages/scripts.html");
  const browser = await openBrowser();
  try {
    const page = await browser.newPage();
    await page.goto(`${server.url}/test/pages/scripts.html`);
    await page.waitForFunction(() => "scriptEngine" in globalThis);
    const run = (script: string, call: string) =>
      page.evaluate(
        async ([script, call]) => {
          let longestPause = 0;
          let last = performance.now();
          const timer = setInterval(() => {
            longestPause = Math.max(longestPause, performance.now() - last);
            last = performance.now();
          }, 10);
          const start = last;
          const result = await scriptEngine.callParseFunction(script!, call!).catch(() => "out of time");
          clearInterval(timer);
          return { result, longestPause, time: performance.now() - start };
        },
        [script, call],
      );

    expect((await run("const twice = (n) => 2 * n", "twice(21)")).result).toBe("42");
    // The engine itself doesn't end the second one in time.
    const hang = ["while (true) {}", "const all = []; while (true) all.push(new Uint8Array(1e6))"];
    for (const [index, call] of hang.entries()) {
      const { result, longestPause, time } = await run("", call);
      expect(index === 0 ? ["out of time"] : ["out of time", null]).toContain(result);
      expect(time).toBeLessThan(10_000);
      expect(longestPause).toBeLessThan(1000);
      expect((await run("", "1 + 1")).result).toBe("2");
    }
  } finally {
    await browser.close();
    await server.stop();
  }
});

test("nothing imports a worker of the app: WebKit would run it a second time", () => {
  const files = readdirSync("dist/assets").filter((name) => name.endsWith(".js"));
  const workers = files.filter((name) => name.includes("Worker-"));
  expect(workers).not.toEqual([]);
  const importsOne = (name: string) => {
    const text = readFileSync(`dist/assets/${name}`, "utf8");
    return workers.some((worker) => text.includes(`./${worker}`));
  };
  expect(files.filter(importsOne)).toEqual([]);
});

test("nothing in the built app is too new for older phones, also where no test leads", () => {
  // Other objects have methods with the names of the rest.
  const isDistinct = (owner: string) => /^(Set|Map|Uint8Array|HTMLElement)\.prototype$/.test(owner);
  const calls = Object.entries(TOO_NEW).flatMap(([owner, names]) =>
    names.split(" ").map((name) => `${isDistinct(owner) ? "" : owner}.${name}(`),
  );
  // With this in a style sheet, Chrome 119 ends a page that is loaded anew.
  const tooNew = ["@starting-style", ...calls];
  const files = readdirSync("dist", { recursive: true, encoding: "utf8" }).filter((name) =>
    /\.(css|js)$/.test(name),
  );
  expect(files).toContain("service-worker.js");
  const found = files.flatMap((name) => {
    const text = readFileSync(`dist/${name}`, "utf8");
    return tooNew.filter((each) => text.includes(each)).map((each) => `${name}: ${each}`);
  });
  expect(found).toEqual([]);
});
