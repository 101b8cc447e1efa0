import type { Demos } from "../demo";
import { FramedSpinner, LoadingSpinner } from "./spinners";

export const demos: Demos = { LoadingSpinner, FramedSpinner };
