import { readFileSync } from "node:fs";
import { openBrowser } from "./browser";
const names = process.argv.slice(2);
const browser = await openBrowser(); const page = await browser.newPage();
await page.setViewportSize({ width: 1640, height: Math.ceil(names.length / 4) * 860 });
await page.setContent(`<div style="display:grid;grid-template-columns:repeat(4,390px);gap:14px">${names.map((n) => `<img width=390 src="data:image/png;base64,${readFileSync(`/tmp/files/pics/${n}.png`, "base64")}">`).join("")}</div>`);
await page.screenshot({ path: "/tmp/files/pics/sheet.png" }); await browser.close(); process.exit(0);
