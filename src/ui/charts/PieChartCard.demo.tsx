import { useState } from "react";
import type { Demos } from "../demo";
import type { ChartPart } from "./PieChart";
import { PieChartCard } from "./PieChartCard";

const colors = ["#4281B3", "#42B2AC", "#B24280", "#B27342", "#B2AC42", "#9E9E9E"];
const labels = ["Novels", "Science fiction", "Poetry", "Travel", "Cooking", "Others"];

const partsOf = (values: number[]): ChartPart[] =>
  values.map((value, index) => ({
    value,
    valueText: String(value),
    label: labels[index]!,
    color: colors[index]!,
  }));

function Changing() {
  const [values, setValues] = useState([12, 9, 6, 4, 3, 8]);
  return (
    <PieChartCard
      className="demo-tap"
      parts={partsOf(values)}
      title="The five tags with the most books, and how they stand to each other"
      onTap={() => setValues(values.map((value) => ((value * 7) % 13) + 1))}
    />
  );
}

export const demos: Demos = {
  "PieChartCard, tappable": Changing,
  "PieChartCard, two parts": () => <PieChartCard parts={partsOf([7, 0, 3])} title="Formats" />,
  "PieChartCard, long values": () => (
    <PieChartCard
      title="The longest audio books"
      parts={partsOf([41_400, 30_600, 900, 5400, 300]).map((part) => ({ ...part, valueText: "11 h 30 min" }))}
    />
  ),
  "PieChartCard, one part": () => <PieChartCard parts={partsOf([7])} />,
  "PieChartCard, nothing yet": () => <PieChartCard parts={[]} title="Formats" />,
};
