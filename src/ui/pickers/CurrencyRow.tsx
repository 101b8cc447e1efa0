import type { CurrencyEntry } from "@/text/currencies";
import styles from "./CurrencyRow.module.css";
import { drawsFlags } from "./drawsFlags";

/** The flag as a letter of its own kind, which devices draw from the country's two letters. */
function flagOf(country: string): string {
  return [...country].map((letter) => String.fromCodePoint(letter.charCodeAt(0) + 127397)).join("");
}

export function CurrencyRow({ code, name, symbol, flagCode }: CurrencyEntry) {
  const hasFlag = flagCode !== null && drawsFlags(flagOf("US"));
  return (
    <div className={styles.row}>
      <span className={hasFlag ? styles.flag : styles.letters} aria-hidden="true">
        {hasFlag ? flagOf(flagCode) : flagCode}
      </span>
      <span className={styles.words}>
        {code}
        <span className={styles.name}>{name}</span>
      </span>
      <span>{symbol}</span>
    </div>
  );
}
