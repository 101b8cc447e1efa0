import { ChangeCloud } from "@/cloud/ChangeCloud";
import { CloudFunctions } from "@/cloud/CloudFunctions";
import { DiagnosticCloud } from "@/cloud/DiagnosticCloud";
import { FileCloud } from "@/cloud/FileCloud";
import { UserCloud } from "@/cloud/UserCloud";
import { register } from "@/platform/locator";
import type { Fails, MemoryCloud } from "./MemoryCloud";

/** Lets the app find this account. */
export function registerCloud(cloud: MemoryCloud, fails: Fails = () => false): void {
  register(ChangeCloud, () => cloud.changes(fails));
  register(FileCloud, () => cloud.pictures(fails));
  register(UserCloud, () => cloud.user(fails));
  register(CloudFunctions, () => cloud.functions(fails));
  register(DiagnosticCloud, () => ({ putFailLog: async () => {} }) as unknown as DiagnosticCloud);
}
