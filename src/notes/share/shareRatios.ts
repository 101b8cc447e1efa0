import { lookupText } from "@/text/texts";

export interface ShareRatio {
  label: () => string;
  /** Width by height. */
  value: () => number;
}

const ratio = (width: number, height: number): ShareRatio => ({
  label: () => `${width}:${height}`,
  value: () => width / height,
});

/** The shapes of a picture; the first is that of the reader's own screen. */
export const shareRatios: readonly ShareRatio[] = [
  { label: () => lookupText("default"), value: () => screen.width / screen.height },
  ratio(1, 1),
  ratio(4, 5),
  ratio(9, 16),
  ratio(16, 9),
  ratio(1.91, 1),
  ratio(2, 1),
  ratio(3, 4),
  ratio(4, 3),
  ratio(2, 3),
  ratio(3, 2),
  ratio(1, 2),
  ratio(2.39, 1),
];
