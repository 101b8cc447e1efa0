import { useCallback, useEffect, useState } from "react";
import { locate } from "@/platform/locator";
import { vibrateIfSupported } from "@/platform/vibrate";
import { lookupText } from "@/text/texts";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { useBackGuard, usePage } from "@/ui/navigation/useRoute";
import { LockKeys } from "./LockKeys";
import { NumberCodePad } from "./NumberCodePad";

declare module "@/ui/navigation/screens" {
  interface Screens {
    check_lock_number: { args: { onUnlock: () => void }; result: "unlocked" };
  }
}

/** Lets nobody pass without the code, or the reader's finger or face. */
export default function CheckLockNumberPage({ onUnlock }: ScreenArgs<"check_lock_number">) {
  const page = usePage<"check_lock_number">();
  const [digits, setDigits] = useState("");
  const [usesBiometric, setUsesBiometric] = useState(false);
  useBackGuard(() => false);

  const unlock = useCallback(() => {
    onUnlock();
    page.close("unlocked");
  }, [page, onUnlock]);

  const unlockByBiometric = useCallback(async () => {
    if (await locate(LockKeys).unlockByBiometric()) unlock();
  }, [unlock]);

  useEffect(() => {
    locate(LockKeys)
      .usesBiometric()
      .then((isUsed) => {
        setUsesBiometric(isUsed);
        if (isUsed) unlockByBiometric();
      });
  }, [unlockByBiometric]);

  async function check(code: string): Promise<boolean> {
    const isRight = await locate(LockKeys).isCode(code);
    if (isRight) {
      vibrateIfSupported(20);
      unlock();
    }
    return isRight;
  }

  return (
    <NumberCodePad
      title={lookupText("inputLockNumberTitle")}
      subtitle={lookupText("inputLockNumberSubtitle")}
      digits={digits}
      onDigits={setDigits}
      onComplete={check}
      onShakeEnd={() => setDigits("")}
      onBiometric={usesBiometric ? unlockByBiometric : undefined}
    />
  );
}
