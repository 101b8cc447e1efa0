import { version } from "../../package.json";
import { buildNumberOf } from "./buildNumber";

export const getAppVersion = (): string => version;

export const appBuildNumber = (): number => buildNumberOf(version);
