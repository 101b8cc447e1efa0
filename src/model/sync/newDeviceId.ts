import { sha256Hex } from "../sha256Hex";

export function newDeviceId(): Promise<string> {
  return sha256Hex(`${crypto.randomUUID()}-${Date.now() * 1000}`);
}
