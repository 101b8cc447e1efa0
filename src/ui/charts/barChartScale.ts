/** One bar, with the two lines that tell about it when it is chosen. */
export interface BarChartItem {
  /** Its place in the series: 1 to 12 for months. */
  ordinal: number;
  value: number;
  label: string;
  valueText: string;
}

const SIDE = 1 / 15;

/** The middle of a bar, as a share of the chart's width. */
export function barMiddle(index: number, count: number): number {
  return SIDE + ((1 - 2 * SIDE) * (index + 0.5)) / count;
}

/** The bar at a share of the width, counted from where the series begins; beside the bars it is the nearest one. */
export function barAt(share: number, count: number): number {
  const index = Math.floor(((share - SIDE) / (1 - 2 * SIDE)) * count);
  return Math.min(Math.max(index, 0), count - 1);
}

/** Space under the bars. */
export function barMargin(chartHeight: number): number {
  return (chartHeight / 7) * 0.3;
}

/** The height of each bar. The smallest can still be seen, unless there is nothing to compare it with. */
export function barHeights(values: number[], chartHeight: number): number[] {
  const largest = Math.max(0, ...values);
  const usable = chartHeight - 2 * barMargin(chartHeight);
  return values.map((value) => (largest > 0 ? Math.max(chartHeight / 70, (usable * value) / largest) : 0));
}
