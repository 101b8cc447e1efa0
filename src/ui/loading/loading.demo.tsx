import type { Demos } from "../demo";
import { FramedSpinner, LoadingSpinner, SmallSpinner } from "./spinners";

export const demos: Demos = { LoadingSpinner, FramedSpinner, SmallSpinner };
