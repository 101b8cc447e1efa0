import type { ComponentType } from "react";

/** The states of some shared elements, by name, for the developers' page. A file "<name>.demo.tsx" exports them as `demos`. */
export type Demos = Record<string, ComponentType>;
