import { createReadStream, readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import type { Plugin } from "vite";
import { ENGINE_FOLDER } from "../src/notes/recognition/engineFolder.ts";

/** Russian comes from no package, but from Debian's tesseract-ocr-rus 4.1.0 (tessdata_fast, Apache-2.0). */
const OWN = "scripts/data";
const DATA = "node_modules/@tesseract.js-data";

/** Where each file lies, by the name that the engine asks for. The server takes ".gz" for another form of a file. */
function engineFiles(): Map<string, string> {
  const languages = readdirSync(DATA).map((name) => [name, join(DATA, name, "4.0.0_best_int")] as const);
  return new Map([
    ["worker.js", "node_modules/tesseract.js/dist/worker.min.js"],
    ...["js", "wasm"].map((ending): [string, string] => {
      const name = `tesseract-core-simd-lstm.${ending}`;
      return [name, `node_modules/tesseract.js-core/${name}`];
    }),
    ...[...languages, ["rus", OWN] as const].map(([name, folder]): [string, string] => [
      `${name}.traineddata`,
      join(folder, `${name}.traineddata.gz`),
    ]),
  ]);
}

/** Puts what reads photographed pages beside the app's other large files, which are fetched when they are needed. */
export function recognitionFiles(): Plugin {
  return {
    name: "recognition-files",
    generateBundle() {
      if (this.environment.config.consumer !== "client") return;
      for (const [name, path] of engineFiles()) {
        this.emitFile({ type: "asset", fileName: `${ENGINE_FOLDER}/${name}`, source: readFileSync(path) });
      }
    },
    configureServer({ middlewares }) {
      const files = engineFiles();
      middlewares.use((request, response, next) => {
        const path =
          request.url?.startsWith(`/${ENGINE_FOLDER}/`) && files.get(request.url.split("/").at(-1)!);
        if (!path) return next();
        response.setHeader(
          "Content-Type",
          path.endsWith(".js") ? "text/javascript" : "application/octet-stream",
        );
        createReadStream(path).pipe(response);
      });
    },
  };
}
