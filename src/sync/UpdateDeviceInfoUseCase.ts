import { DiagnosticCloud } from "@/cloud/DiagnosticCloud";
import { getAppVersion } from "@/platform/appVersion";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { DeviceIdStore } from "@/storage/sync/DeviceIdStore";

const UPDATED_AT = "device_info_updated_at";
const DAY_MS = 24 * 60 * 60 * 1000;

/** Tells the account once a day which version of the app runs on this device. */
export class UpdateDeviceInfoUseCase {
  constructor(
    private readonly cloud = locate(DiagnosticCloud),
    private readonly preferences = locate(PreferencesRepo),
    private readonly deviceId = locate(DeviceIdStore),
  ) {}

  async call(uid: string | null): Promise<void> {
    if (uid === null) return;
    const last = (await this.preferences.getInt(UPDATED_AT)) ?? 0;
    if (last !== 0 && Date.now() - last < DAY_MS) return;
    const id = await this.deviceId.get();
    const info = { device_info: {}, app_version: getAppVersion(), updated_at: Date.now(), device_id: id };
    await this.cloud.putDevice(id, info).catch((error) => logError("e =", error));
    await this.preferences.setInt(UPDATED_AT, Date.now());
  }
}
