import { authenticateBiometric, canUseBiometric, enrollBiometric } from "@/platform/biometrics";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { CheckLock } from "@/state/CheckLock";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { translate } from "@/text/texts";
import { digestLockCode, isLockCode } from "./lockDigest";

const CODE = "lock_numbers";
const USE_BIOMETRIC = "use_biometric";
const BIOMETRIC_KEY = "biometric_key";

/** What opens the app's lock: a code of four digits and, if the reader likes, his finger or face. */
export class LockKeys {
  constructor(private readonly preferences = locate(PreferencesRepo)) {}

  async hasCode(): Promise<boolean> {
    return Boolean(await this.preferences.getString(CODE));
  }

  async setCode(digits: string): Promise<void> {
    await this.preferences.setString(CODE, await digestLockCode(digits));
  }

  async isCode(digits: string): Promise<boolean> {
    const stored = (await this.preferences.getString(CODE)) ?? "";
    // Earlier versions stored the digits themselves.
    if (!/^\d{4}$/.test(stored)) return isLockCode(digits, stored);
    if (digits !== stored) return false;
    // On a full disk the reader must still come in.
    await this.setCode(digits).catch((error) => logError("The lock code could not be stored anew", error));
    return true;
  }

  /** Takes the lock away, finger and face with it. */
  async remove(): Promise<void> {
    await this.dropBiometric();
    await this.preferences.setString(CODE, "");
  }

  async usesBiometric(): Promise<boolean> {
    return (await this.preferences.getBool(USE_BIOMETRIC)) === true && canUseBiometric();
  }

  /** Answers whether the reader proved himself; only then is it used. */
  async addBiometric(): Promise<boolean> {
    const key = await CheckLock.instance.suspendWhile(() =>
      enrollBiometric(translate("lock.biometric.reason")),
    );
    if (!key) return false;
    await this.preferences.setString(BIOMETRIC_KEY, key);
    await this.preferences.setBool(USE_BIOMETRIC, true);
    return true;
  }

  async dropBiometric(): Promise<void> {
    await this.preferences.setBool(USE_BIOMETRIC, false);
    await this.preferences.remove(BIOMETRIC_KEY);
  }

  async unlockByBiometric(): Promise<boolean> {
    const key = await this.preferences.getString(BIOMETRIC_KEY);
    const isReader = key !== null && (await authenticateBiometric(key));
    if (isReader) CheckLock.instance.markUnlocked();
    return isReader;
  }
}
