import Papa from "papaparse";
import { logDebug } from "@/platform/log";

const DELIMITERS = { ",": "comma", ";": "semicolon", "\t": "tab", "|": "pipe" };
const SAMPLE_SIZE = 10;
/** How many letters are read again because of unclosed quotes. With more of them, a file doesn't mean them as quotes. */
const MOST_READ_AGAIN = 10_000_000;

const isFilled = (record: readonly string[]) => record.some((cell) => cell.trim() !== "");

/** The records of a table in text form, whichever sign stands between its cells. */
export function readCsv(text: string): string[][] {
  // Mixed line ends would glue records together.
  const plain = text.replace(/\r\n?/g, "\n");
  return readRecords(plain, detectCsvDelimiter(plain)).filter(isFilled);
}

/** The sign that parts the first records most evenly. */
export function detectCsvDelimiter(text: string): string {
  let best = { delimiter: ",", score: 0.5 };
  for (const delimiter of Object.keys(DELIMITERS)) {
    const sample = parse(text, delimiter, { preview: SAMPLE_SIZE }).data.filter(isFilled);
    const score = scoreRecords(sample);
    if (score >= best.score) best = { delimiter, score: score + Number.EPSILON };
  }
  logDebug(() => `Detected delimiter: "${DELIMITERS[best.delimiter as keyof typeof DELIMITERS]}"`);
  return best.delimiter;
}

function scoreRecords(records: readonly string[][]): number {
  const lengths = records.map((record) => record.length);
  if (records.length === 0 || Math.min(...lengths) < 2) return 0;
  const cells = records.flat();
  const mean = cells.length / records.length;
  const consistency = lengths.reduce(
    (product, length) => product * (1 - Math.min(1, Math.abs(length - mean) / mean)),
    1,
  );
  const empty = cells.filter((cell) => cell.trim() === "").length;
  const filled = 1 - Math.min(1, (2 * empty) / cells.length);
  const range = mean <= 50 ? 1 : 1 - Math.min(1, (mean - 50) / 50);
  return 0.5 * consistency + 0.3 * filled + 0.2 * range;
}

/** A quote that is never closed would swallow what follows it: it counts as an ordinary sign then. */
function readRecords(text: string, delimiter: string): string[][] {
  let records: string[][] = [];
  let rest = text;
  for (let read = 0; read < MOST_READ_AGAIN; read += rest.length) {
    const { data, errors } = parse(rest, delimiter);
    const columns = (records[0] ?? data[0] ?? []).length;
    const error = errors.find(
      ({ code, row }, index) =>
        code === "MissingQuotes" ||
        (row !== errors[index - 1]?.row && hasSwallowed(data[row!]!, columns, delimiter)),
    );
    if (!error) return records.concat(data);
    const before = error.row!;
    records = records.concat(data.slice(0, before));
    const start = before === 0 ? 0 : parse(rest, delimiter, { preview: before }).meta.cursor;
    rest = rest.slice(start, error.index! - 1) + rest.slice(error.index);
  }
  return records.concat(parse(rest, delimiter, { quoteChar: "\0" }).data);
}

/** Whether a cell goes on into a later record: its last line then holds the beginning of that one. */
function hasSwallowed(record: readonly string[], columns: number, delimiter: string): boolean {
  return record.some((cell, index) => {
    const lines = cell.split("\n");
    const columnOfEnd = columns - (record.length - index);
    return lines.length > 1 && lines.at(-1)!.split(delimiter).length - 1 === columnOfEnd;
  });
}

function parse(text: string, delimiter: string, options: { preview?: number; quoteChar?: string } = {}) {
  return Papa.parse<string[]>(text, { delimiter, newline: "\n", ...options });
}
