import type { Demos } from "../demo";
import { LoadingOverlay } from "./LoadingOverlay";
import { FramedSpinner, LoadingSpinner } from "./spinners";

export const demos: Demos = {
  LoadingSpinner,
  FramedSpinner,
  // The transform keeps the overlay inside the example.
  LoadingOverlay: () => (
    <div style={{ transform: "scale(1)", blockSize: 240 }}>
      <p>What lies behind the overlay stays where it is, out of focus, until the work is done.</p>
      <LoadingOverlay />
    </div>
  ),
};
