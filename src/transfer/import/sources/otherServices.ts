import { bookFlib } from "./bookFlib";
import { bookjuk } from "./bookjuk";
import type { CsvImportSource } from "./CsvImportSource";
import { dailyBookPro } from "./dailyBookPro";
import { goodReads } from "./goodReads";
import { handyLibrary } from "./handyLibrary";
import { libroPlus } from "./libroPlus";
import { myLibrary } from "./myLibrary";
import { readingAThousandBooks } from "./readingAThousandBooks";
import { storyGraph } from "./storyGraph";

/** In the order in which they are offered. */
export const otherServices: readonly CsvImportSource[] = [
  goodReads,
  libroPlus,
  storyGraph,
  handyLibrary,
  readingAThousandBooks,
  bookFlib,
  dailyBookPro,
  bookjuk,
  myLibrary,
];
