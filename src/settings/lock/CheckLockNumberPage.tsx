import { useCallback, useEffect, useState } from "react";
import { vibrateIfSupported } from "@/platform/vibrate";
import { locate } from "@/state/locator";
import { lookupText } from "@/text/texts";
import { useBackGuard, usePage } from "@/ui/navigation/useRoute";
import { LockKeys } from "./LockKeys";
import { NumberCodePad } from "./NumberCodePad";

declare module "@/ui/navigation/screens" {
  interface Screens {
    check_lock_number: { result: "unlocked" };
  }
}

/** Lets nobody pass without the code, or the reader's finger or face. */
export default function CheckLockNumberPage() {
  const page = usePage<"check_lock_number">();
  const [digits, setDigits] = useState("");
  const [usesBiometric, setUsesBiometric] = useState(false);
  useBackGuard(() => false);

  const unlockByBiometric = useCallback(async () => {
    if (await locate(LockKeys).unlockByBiometric()) page.close("unlocked");
  }, [page]);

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
      page.close("unlocked");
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
