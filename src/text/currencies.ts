import { formattingLocale, keptForLocale } from "./formattingLocale";

/** Each currency in use, by its code; the code begins with the country whose flag it has. */
const CODES = `
  AED AFN ALL AMD AOA ARS AUD AWG AZN BAM BBD BDT BGN BHD BIF BMD BND BOB BRL BSD BTN BWP BYN BZD CAD CDF CHF
  CLP CNY COP CRC CUP CVE CZK DJF DKK DOP DZD EGP ERN ETB EUR FJD FKP GBP GEL GHS GIP GMD GNF GTQ GYD HKD HNL
  HTG HUF IDR ILS INR IQD IRR ISK JMD JOD JPY KES KGS KHR KMF KPW KRW KWD KYD KZT LAK LBP LKR LRD LSL LYD MAD
  MDL MGA MKD MMK MNT MOP MRU MUR MVR MWK MXN MYR MZN NAD NGN NIO NOK NPR NZD OMR PAB PEN PGK PHP PKR PLN PYG
  QAR RON RSD RUB RWF SAR SBD SCR SDG SEK SGD SHP SLE SOS SRD SSP STN SYP SZL THB TJS TMT TND TOP TRY TTD TWD
  TZS UAH UGX USD UYU UZS VES VND VUV WST XAF XCD XCG XOF XPF YER ZAR ZMW ZWG`
  .trim()
  .split(/\s+/);

/** Countries that share the currency of others. */
const SHARED: Record<string, string> = {
  EUR: "AD AT AX BE BG BL CY DE EE ES FI FR GF GP GR HR IE IT LT LU LV MC ME MF MQ MT NL PM PT RE SI SK SM VA XK YT",
  USD: "AS EC FM GU MH MP PR PW SV TC TL VG VI",
  AUD: "CC CX KI NF NR TV",
  CHF: "LI",
  DKK: "FO GL",
  GBP: "GG IM JE",
  ILS: "PS",
  MAD: "EH",
  NOK: "SJ",
  NZD: "CK NU PN TK",
  XAF: "CF CG CM GA GQ TD",
  XCD: "AG AI DM GD KN LC MS VC",
  XCG: "CW SX",
  XOF: "BF BJ CI GW ML NE SN TG",
  XPF: "NC PF WF",
};

export interface CurrencyEntry {
  code: string;
  name: string;
  symbol: string;
  /** The country of its flag; null for a currency of no one country. */
  flagCode: string | null;
}

/** The currency that people pay with where the reader's numbers are written as they are. */
export function defaultCurrencyCode(): string {
  const country = new Intl.Locale(formattingLocale()).maximize().region ?? "US";
  const shared = Object.keys(SHARED).find((code) => SHARED[code]!.split(" ").includes(country));
  return shared ?? CODES.find((code) => code.startsWith(country)) ?? "USD";
}

function currencySymbol(code: string): string {
  const format = new Intl.NumberFormat(formattingLocale(), {
    style: "currency",
    currency: code,
    currencyDisplay: "narrowSymbol",
  });
  return format.formatToParts(0).find((part) => part.type === "currency")?.value ?? code;
}

const currenciesOfLocale = keptForLocale((): readonly CurrencyEntry[] => {
  const names = new Intl.DisplayNames(formattingLocale(), { type: "currency" });
  return CODES.map((code) => ({
    code,
    name: names.of(code) ?? code,
    symbol: currencySymbol(code),
    flagCode: code.startsWith("X") ? null : code.slice(0, 2),
  }));
});

/** The currencies of the world, in the order of their codes, with their names in the reader's language. */
function worldCurrencies(): readonly CurrencyEntry[] {
  return currenciesOfLocale("");
}

/** The currencies whose code or name has the searched letters; all of them without any. */
export function searchCurrencies(query: string): readonly CurrencyEntry[] {
  const searched = query.trim().toLowerCase();
  return worldCurrencies().filter(({ code, name }) =>
    [code, name].some((text) => text.toLowerCase().includes(searched)),
  );
}
