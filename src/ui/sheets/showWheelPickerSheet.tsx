import { useState } from "react";
import { useOverlay } from "../navigation/useRoute";
import { WheelPicker } from "../pickers/WheelPicker";
import { openSheet } from "./openSheet";
import { SheetFrame } from "./SheetFrame";
import styles from "./sheetContent.module.css";

interface WheelPickerOptions {
  title: string;
  options: readonly string[];
  /** The position of the present one; -1 for none. */
  selected: number;
}

function WheelPickerSheet({ title, options, selected }: WheelPickerOptions) {
  const sheet = useOverlay<number>();
  const [index, setIndex] = useState(Math.max(selected, 0));
  const confirm = () => sheet.close(index);
  return (
    <SheetFrame title={title} onConfirm={confirm}>
      <div className={styles.content}>
        <WheelPicker
          label={title}
          options={options}
          initialIndex={index}
          onChange={setIndex}
          onSubmit={confirm}
        />
      </div>
    </SheetFrame>
  );
}

/** Lets the reader turn a wheel to one of some texts. Resolves with its position once it is confirmed. */
export function showWheelPickerSheet(options: WheelPickerOptions): Promise<number | undefined> {
  return openSheet<number>(<WheelPickerSheet {...options} />).result;
}
