/*
 * Asks for a code two times through one NumberCodePad and stores it once both entries agree. The
 * pad hands a full entry to complete, which keeps the first in firstCode and compares the second
 * with it. An empty firstCode marks the first step, so no separate step counter exists.
 */
import { useState } from "react";
import { locate } from "@/platform/locator";
import { vibrateIfSupported } from "@/platform/vibrate";
import { lookupText, translate } from "@/text/texts";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { usePage } from "@/ui/navigation/useRoute";
import { LockKeys } from "./LockKeys";
import { NumberCodePad } from "./NumberCodePad";

declare module "@/ui/navigation/screens" {
  interface Screens {
    set_lock_number: { args: { title: string; subtitle: string } };
  }
}

/** Takes a new lock code, twice. */
export default function SetLockNumberPage({ title, subtitle }: ScreenArgs<"set_lock_number">) {
  const page = usePage<"set_lock_number">();
  const [digits, setDigits] = useState("");
  const [firstCode, setFirstCode] = useState("");
  const [hasDiffered, setDiffered] = useState(false);

  async function complete(code: string): Promise<boolean> {
    if (!firstCode) {
      setFirstCode(code);
      setDigits("");
      return true;
    }
    if (code !== firstCode) {
      setDiffered(true);
      return false;
    }
    // A false answer here keeps the page open. The vibration and the closing follow the store
    // step, so both imply that setCode went through.
    if (!(await tellIfFailing(() => locate(LockKeys).setCode(code)))) return false;
    vibrateIfSupported(20);
    page.close();
    return true;
  }

  function startAnew(): void {
    // hasDiffered stays set, so the first step then shows the failure text in place of subtitle.
    setFirstCode("");
    setDigits("");
  }

  const hint = hasDiffered ? lookupText("confirmLockNumberFailed") : subtitle;
  return (
    <NumberCodePad
      title={title}
      subtitle={firstCode ? lookupText("confirmLockNumber") : hint}
      warning={translate("lock.forgottenCode")}
      digits={digits}
      onDigits={setDigits}
      onComplete={complete}
      onShakeEnd={startAnew}
      showsCancel
    />
  );
}
