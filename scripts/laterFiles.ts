import type { Plugin } from "vite";

const FONT = /@fontsource\/|@expo-google-fonts\/|\/text\/dokdo\.css$/;

/** Seldom opened, and longer than the app's first page. */
const LICENCES = "licences";

/** What reads barcodes, and what runs the scripts of the book stores. */
const ENGINE = /zxing-wasm|quickjs-wasmfile/;

function assetFileNames({ originalFileNames }: { originalFileNames: string[] }): string {
  const comesLater = originalFileNames.some((name) => FONT.test(name) || ENGINE.test(name));
  return comesLater ? "assets/later/[name]-[hash][extname]" : "assets/[name]-[hash][extname]";
}

function chunkFileNames({ name }: { name: string }): string {
  return name === LICENCES ? "assets/later/[name]-[hash].js" : "assets/[name]-[hash].js";
}

/**
 * Puts the fonts of the notes and the engines of the book search into a folder of their own, "assets/later". They are far
 * larger than the rest of the app: the service worker keeps each of their files when it is first used.
 */
export function laterFiles(): Plugin {
  return {
    name: "later-files",
    enforce: "pre",
    config: () => ({
      build: { rolldownOptions: { output: { assetFileNames, chunkFileNames } } },
      worker: { rolldownOptions: { output: { assetFileNames } } },
    }),
    transform(code, id) {
      // Each piece comes in a second, older form that no browser of ours reads.
      if (FONT.test(id)) return code.replace(/, url\([^)]+\.woff\) format\('woff'\)/g, "");
    },
  };
}
