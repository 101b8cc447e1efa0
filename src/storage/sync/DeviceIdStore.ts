import { newDeviceId } from "@/model/sync/newDeviceId";
import type { PreferencesRepo } from "../PreferencesRepo";

const KEY = "device_id";

/** The name of this installation in the changes that it makes. */
export class DeviceIdStore {
  private id: Promise<string> | null = null;

  constructor(private readonly preferences: PreferencesRepo) {}

  get(): Promise<string> {
    this.id ??= this.readOrMake().catch((error) => {
      this.id = null;
      throw error;
    });
    return this.id;
  }

  private async readOrMake(): Promise<string> {
    const stored = await this.preferences.getString(KEY);
    if (stored) return stored;
    const made = await newDeviceId();
    await this.preferences.setString(KEY, made);
    return made;
  }
}
