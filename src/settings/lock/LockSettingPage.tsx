import { faFingerprint, faLock, faLockOpen } from "@fortawesome/free-solid-svg-icons";
import { locate } from "@/platform/locator";
import { translate } from "@/text/texts";
import { SettingsTile } from "@/ui/choices/SettingsTile";
import { SwitchTile } from "@/ui/choices/SwitchTile";
import { AppDivider } from "@/ui/layout/AppDivider";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { useViewModel } from "@/ui/useViewModel";
import { LockKeys } from "./LockKeys";
import styles from "./LockSettingPage.module.css";
import { LockSettingViewModel } from "./LockSettingViewModel";

declare module "@/ui/navigation/screens" {
  interface Screens {
    lock_setting: object;
  }
}

export default function LockSettingPage() {
  const [state, viewModel] = useViewModel(() => new LockSettingViewModel(locate(LockKeys)));
  return (
    <AppScaffold title={translate("lock.setting.title")} subtitle={translate("lock.setting.subTitle")}>
      {state.isLoaded && (
        <div className={styles.panel}>
          <SwitchTile
            title={translate("lock.useLockNumber")}
            value={state.hasCode}
            onIcon={faLock}
            offIcon={faLockOpen}
            onToggle={(isOn) => viewModel.switchCode(isOn)}
          />
          {state.hasCode && (
            <>
              <AppDivider color="var(--line)" startIndent={16} endIndent={16} />
              <SettingsTile
                title={translate("lock.changeLockNumber.title")}
                onTap={() => viewModel.changeCode()}
              />
            </>
          )}
          {state.hasCode && state.canUseBiometric && (
            <>
              <AppDivider color="var(--line)" startIndent={16} endIndent={16} />
              <SwitchTile
                title={translate("lock.useBiometric")}
                value={state.usesBiometric}
                onIcon={faFingerprint}
                offIcon={faFingerprint}
                onToggle={(isOn) => viewModel.switchBiometric(isOn)}
              />
            </>
          )}
        </div>
      )}
    </AppScaffold>
  );
}
