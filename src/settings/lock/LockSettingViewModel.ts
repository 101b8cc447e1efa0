import { canUseBiometric } from "@/platform/biometrics";
import { ViewModel } from "@/state/ViewModel";
import { translate } from "@/text/texts";
import { pushPage } from "@/ui/navigation/navigator";
import type { LockKeys } from "./LockKeys";

interface LockSettingState {
  isLoaded: boolean;
  hasCode: boolean;
  canUseBiometric: boolean;
  usesBiometric: boolean;
}

/** Every change is stored at once. The switches follow what their method answers. */
export class LockSettingViewModel extends ViewModel<LockSettingState> {
  constructor(private readonly keys: LockKeys) {
    super({ isLoaded: false, hasCode: false, canUseBiometric: false, usesBiometric: false });
  }

  override start(): void {
    this.load();
  }

  private async load(): Promise<void> {
    this.setState({
      hasCode: await this.keys.hasCode(),
      canUseBiometric: await canUseBiometric(),
      usesBiometric: await this.keys.usesBiometric(),
      isLoaded: true,
    });
  }

  async switchCode(isWanted: boolean): Promise<boolean> {
    if (isWanted) {
      await pushPage("set_lock_number", {
        title: translate("lock.inputLockNumber.title"),
        subtitle: translate("lock.inputLockNumber.subTitle"),
      });
    } else {
      await this.keys.remove();
    }
    await this.load();
    return this.state.hasCode === isWanted;
  }

  async changeCode(): Promise<void> {
    await pushPage("set_lock_number", {
      title: translate("lock.changeLockNumber.title"),
      subtitle: translate("lock.changeLockNumber.subTitle"),
    });
  }

  async switchBiometric(isWanted: boolean): Promise<boolean> {
    if (isWanted) return this.keys.addBiometric();
    await this.keys.dropBiometric();
    return true;
  }
}
