/*
 * Keeps four texts in state and feeds them to the list, so a finished move shows.
 */
import { useState } from "react";
import type { Demos } from "../demo";
import { ReorderableList } from "./ReorderableList";

function Order() {
  const [rows, setRows] = useState([
    "Title",
    "A row whose name goes on for longer than its line has room",
    "Pages",
    "Year",
  ]);
  // Moving 0 to 2 takes "Title" out first, then inserts it after "Pages".
  return (
    <ReorderableList
      items={rows}
      labelOf={(row) => row}
      renderItem={(row) => <span style={{ padding: 16 }}>{row}</span>}
      onMove={(from, to) => setRows(rows.toSpliced(from, 1).toSpliced(to, 0, rows[from]!))}
    />
  );
}

export const demos: Demos = { ReorderableList: Order };
