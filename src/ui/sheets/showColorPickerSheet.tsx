import { useState } from "react";
import { type ArgbColor, cssColor } from "@/model/settings/colors";
import { colorFromHex, colorToHex6, hexDigitsOf } from "@/model/settings/hexColors";
import { translate } from "@/text/texts";
import { LabelledTextField } from "../fields/LabelledTextField";
import { useOverlay } from "../navigation/useRoute";
import { ColorWheelPicker } from "../pickers/ColorWheelPicker";
import { openSheet } from "./openSheet";
import { SheetFrame } from "./SheetFrame";
import styles from "./showColorPickerSheet.module.css";

function ColorPickerSheet({ initial }: { initial: ArgbColor }) {
  const sheet = useOverlay<ArgbColor>();
  const [color, setColor] = useState(initial);

  function readCode(code: string): void {
    // Half a code would be a colour that nobody sees.
    if (![6, 8].includes(hexDigitsOf(code).length)) return;
    setColor(colorFromHex(code) ?? color);
  }

  return (
    <SheetFrame onConfirm={() => sheet.close(color)}>
      <div className={styles.code} dir="ltr">
        <span
          id={sheet.titleId}
          role="img"
          aria-label={translate("sheets.color")}
          className={styles.swatch}
          style={{ background: cssColor(color) }}
        />
        <LabelledTextField
          className={styles.field}
          label={translate("sheets.colorCode")}
          prefix={<span>#</span>}
          initialText={colorToHex6(initial)}
          autoCapitalize="characters"
          autoComplete="off"
          spellCheck={false}
          enterKeyHint="done"
          onChange={readCode}
        />
      </div>
      <ColorWheelPicker color={color} onChange={setColor} />
    </SheetFrame>
  );
}

/** Lets the reader choose a colour on a wheel or by its code. */
export function showColorPickerSheet(initial: ArgbColor): Promise<ArgbColor | undefined> {
  return openSheet<ArgbColor>(<ColorPickerSheet initial={initial} />).result;
}
