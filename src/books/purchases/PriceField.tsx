import { formatMoney, typeMoney } from "@/text/money";
import { LabelledTextField } from "@/ui/fields/LabelledTextField";

interface PriceFieldProps {
  label: string;
  price: number;
  currencyCode: string | null;
  onChange: (price: number) => void;
}

/** An amount that stands there as money while it is typed: digits fill it up from the right. */
export function PriceField({ label, price, currencyCode, onChange }: PriceFieldProps) {
  const text = price === 0 ? "" : formatMoney(price, currencyCode);
  return (
    <LabelledTextField
      label={label}
      value={text}
      inputMode="numeric"
      enterKeyHint="next"
      autoComplete="off"
      // As many digits as a number can hold.
      maxLength={20}
      onChange={(typed) => onChange(typeMoney(text, typed, currencyCode))}
    />
  );
}
