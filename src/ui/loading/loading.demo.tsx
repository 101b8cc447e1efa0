/*
 * Lists the loading indicators; those that need no props stand here as they are.
 */
import type { Demos } from "../demo";
import { FramedProgress } from "./FramedProgress";
import { PageTurnIndicator } from "./PageTurnIndicator";
import { FramedSpinner, LoadingSpinner, SmallSpinner } from "./spinners";

export const demos: Demos = {
  LoadingSpinner,
  FramedSpinner,
  // A share that stands still, announced as 42.
  FramedProgress: () => <FramedProgress share={0.42} />,
  SmallSpinner,
  PageTurnIndicator: () => (
    <div style={{ display: "flex", gap: 32 }}>
      <PageTurnIndicator />
      <PageTurnIndicator color="var(--secondary)" />
    </div>
  ),
};
