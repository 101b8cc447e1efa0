import { type ComponentType, type ReactNode, useState } from "react";

/** The states of some shared elements, by name, for the developers' page. A file "<name>.demo.tsx" exports them as `demos`. */
export type Demos = Record<string, ComponentType>;

interface HeldProps<T> {
  start: T;
  children: (value: T, set: (value: T) => void) => ReactNode;
}

/** Holds a value for an element, as a page does, and shows it. */
export function Held<T>({ start, children }: HeldProps<T>) {
  const [value, setValue] = useState(start);
  return (
    <div style={{ display: "grid", gap: 8 }}>
      <div>{children(value, setValue)}</div>
      <output data-held style={{ fontSize: 12, opacity: 0.6 }}>
        {JSON.stringify(value)}
      </output>
    </div>
  );
}
