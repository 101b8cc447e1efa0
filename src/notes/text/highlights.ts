import type { ArgbColor } from "@/model/settings/colors";

/** The colours of the marker: yellow, blue and red. */
export const HIGHLIGHTS: readonly ArgbColor[] = [0x4dffeb3b, 0x4d2196f3, 0x4df44336];
