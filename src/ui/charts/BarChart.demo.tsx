import { useState } from "react";
import type { Demos } from "../demo";
import { BarChart } from "./BarChart";

const months = (values: number[]) =>
  values.map((value, index) => ({
    ordinal: index + 1,
    value,
    label: new Date(2025, index).toLocaleDateString("en", { month: "long" }),
    valueText: `${value} books`,
  }));

const year = months([3, 5, 2, 8, 6, 9, 12, 4, 7, 1, 3, 5]);

function Animated() {
  const [run, setRun] = useState(0);
  return (
    <>
      <BarChart
        key={run}
        label="Books by month"
        items={year}
        highlightIndex={11}
        height={250}
        showValueLabel
        interactive
        animate
      />
      <button type="button" onClick={() => setRun(run + 1)}>
        Again
      </button>
    </>
  );
}

export const demos: Demos = {
  "BarChart, chosen by touch": Animated,
  "BarChart, a tall bar": () => (
    <BarChart label="Books by month" items={year} highlightIndex={6} height={250} showValueLabel />
  ),
  "BarChart, on a home card": () => (
    <div style={{ width: 220, marginInline: "auto" }}>
      <BarChart label="Books by month" items={year} highlightIndex={2} height={120} />
    </div>
  ),
  "BarChart, many words": () => (
    <BarChart
      label="Spending by month"
      items={year.map((month) => ({ ...month, valueText: "€1,129.90 + $1,045.80 + ₩112,000 + £1,350.00" }))}
      highlightIndex={8}
      height={250}
      showValueLabel
    />
  ),
  "BarChart, nothing yet": () => (
    <BarChart
      label="Books by month"
      items={months(Array(12).fill(0))}
      highlightIndex={0}
      height={120}
      showValueLabel
    />
  ),
};
