import type { Demos } from "../demo";
import { FramedProgress } from "./FramedProgress";
import { FramedSpinner, LoadingSpinner, SmallSpinner } from "./spinners";

export const demos: Demos = {
  LoadingSpinner,
  FramedSpinner,
  FramedProgress: () => <FramedProgress share={0.42} />,
  SmallSpinner,
};
