import { useState } from "react";
import { lookupText } from "@/text/texts";
import type { Demos } from "@/ui/demo";
import { NumberCodePad } from "./NumberCodePad";

/** Takes 1234. */
function Pad({ isLock }: { isLock?: boolean }) {
  const [digits, setDigits] = useState("12");
  return (
    <div style={{ blockSize: 700, marginInline: -16 }}>
      <NumberCodePad
        title={lookupText("inputLockNumberTitle")}
        subtitle={lookupText("inputLockNumberSubtitle")}
        digits={digits}
        onDigits={setDigits}
        onComplete={async (code) => code === "1234"}
        onShakeEnd={() => setDigits("")}
        showsCancel={!isLock}
        onBiometric={isLock ? () => setDigits("") : undefined}
      />
    </div>
  );
}

export const demos: Demos = { NumberCodePad: () => <Pad isLock />, NumberCodePadWithCancel: () => <Pad /> };
