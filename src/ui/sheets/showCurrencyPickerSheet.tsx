import { useState } from "react";
import { type CurrencyEntry, searchCurrencies } from "@/text/currencies";
import { lookupText } from "@/text/texts";
import { SearchField } from "../fields/SearchField";
import { useOverlay } from "../navigation/useRoute";
import { CurrencyRow } from "../pickers/CurrencyRow";
import { openSheet } from "./openSheet";
import { PickerRow } from "./PickerRow";
import { SheetFrame } from "./SheetFrame";
import styles from "./showCurrencyPickerSheet.module.css";

interface CurrencyPickerOptions {
  title: string;
  /** The code of the present one. */
  selected?: string;
}

function CurrencyPickerSheet({ title, selected }: CurrencyPickerOptions) {
  const sheet = useOverlay<CurrencyEntry>();
  const [query, setQuery] = useState("");
  return (
    <SheetFrame title={title} hasDivider>
      <div className={styles.content}>
        <SearchField
          className={styles.search}
          hint={lookupText("search")}
          enterKeyHint="done"
          onChange={setQuery}
        />
        {searchCurrencies(query).map((currency) => (
          <PickerRow
            key={currency.code}
            isSelected={currency.code === selected}
            markColor="var(--text)"
            onTap={() => sheet.close(currency)}
          >
            <CurrencyRow {...currency} />
          </PickerRow>
        ))}
      </div>
    </SheetFrame>
  );
}

/** Lets the reader choose one of the world's currencies. */
export function showCurrencyPickerSheet(options: CurrencyPickerOptions): Promise<CurrencyEntry | undefined> {
  return openSheet<CurrencyEntry>(<CurrencyPickerSheet {...options} />).result;
}
