/** Every font in which notes can be shown, with the name that the reader sees. */
const NAMES = {
  notoSansKR: "Noto Sans",
  merriweather: "Merriweather",
  nanumGothic: "Nanum Gothic",
  nanumMyeongjo: "Nanum Myeongjo",
  nanumPenScript: "Nanum Pen Script",
  gowunBatang: "Gowun Batang",
  gowunDodum: "Gowun Dodum",
  orbit: "Orbit",
  hahmlet: "Hahmlet",
  doHyeon: "Do Hyeon",
  gugi: "Gugi",
  songMyung: "Song Myung",
  gamjaFlower: "Gamja Flower",
  singleDay: "Single Day",
  blackHanSans: "Black Han Sans",
  jua: "Jua",
  sunFlower: "Sun Flower",
  dokdo: "Dokdo",
  gaegu: "Gaegu",
  stylish: "Stylish",
  yeonSung: "Yeon Sung",
  eastSeaDokdo: "East Sea Dokdo",
  cuteFont: "Cute Font",
  poorStory: "Poor Story",
  kirangHaerang: "Kirang Haerang",
  blackAndWhitePicture: "Black And White Picture",
  cairo: "Cairo",
  tajawal: "Tajawal",
  almarai: "Almarai",
  amiri: "Amiri",
  changa: "Changa",
  elMessiri: "El Messiri",
  lalezar: "Lalezar",
  mada: "Mada",
  scheherazade: "Scheherazade",
  markaziText: "Markazi Text",
  lemonada: "Lemonada",
  lateef: "Lateef",
  reemKufi: "Reem Kufi",
  ibmPlexSans: "IBM Plex Sans Arabic",
  katibeh: "Katibeh",
  rakkas: "Rakkas",
  arefRuqaa: "Aref Ruqaa",
  jomhuria: "Jomhuria",
  kufam: "Kufam",
  vibes: "Vibes",
  mPlusRounded1c: "M PLUS Rounded 1c",
  notoSerif: "Noto Serif",
  kosugiMaru: "Kosugi Maru",
  zcoolXiaoWei: "ZCOOL XiaoWei",
  zcoolQingKeHuangYou: "ZCOOL QingKe HuangYou",
  maShanZheng: "Ma Shan Zheng",
  zcoolKuaiLe: "ZCOOL KuaiLe",
  longCang: "Long Cang",
};

/**
 * Derived from the table, so a font added there becomes a valid key at once.
 */
export type NoteFontKey = keyof typeof NAMES;

/**
 * Looks at own keys only, so an inherited name such as "toString" is no font. A true result also
 * narrows the text to a key for the caller.
 */
export function isNoteFont(key: string): key is NoteFontKey {
  return Object.hasOwn(NAMES, key);
}

/**
 * A key that is not in the table is shown as it stands instead of failing.
 */
export function noteFontDisplayName(key: string): string {
  return isNoteFont(key) ? NAMES[key] : key;
}

/**
 * Splitting at any run of whitespace lets the lists below wrap over several lines. A space at
 * either end of a text would add an empty key. The cast hides misspelt names from the type
 * checker, so compare each new one with the table.
 */
const fontKeys = (text: string) => text.split(/\s+/) as NoteFontKey[];

/**
 * Leaves out vibes, which the Arabic list and the full list append themselves; French and Italian
 * use these fonts without it.
 */
const ARABIC = `cairo tajawal almarai amiri changa elMessiri lalezar mada scheherazade markaziText lemonada lateef
  reemKufi ibmPlexSans katibeh rakkas arefRuqaa jomhuria kufam`;
/**
 * The order here is the order offered for Korean, and the full list begins with it too. The
 * accented list is written out separately, without gowunBatang, gowunDodum, orbit, hahmlet and
 * gaegu, so a font added here does not reach French or Italian by itself.
 */
const KOREAN = `notoSansKR merriweather nanumGothic nanumMyeongjo nanumPenScript gowunBatang gowunDodum orbit hahmlet
  doHyeon gugi songMyung gamjaFlower singleDay eastSeaDokdo blackHanSans jua gaegu sunFlower dokdo stylish yeonSung
  cuteFont poorStory kirangHaerang blackAndWhitePicture`;
/** Those of the Korean ones that have the accents of French and Italian. */
const ACCENTED = `notoSansKR merriweather nanumGothic nanumMyeongjo nanumPenScript doHyeon gugi songMyung gamjaFlower
  singleDay eastSeaDokdo blackHanSans jua sunFlower dokdo stylish yeonSung cuteFont poorStory kirangHaerang
  blackAndWhitePicture`;

/** The fonts that have a language's letters, in the order in which they are offered. */
const BY_LANGUAGE: Record<string, NoteFontKey[]> = {
  ar: fontKeys(`${ARABIC} vibes`),
  fr: fontKeys(`${ACCENTED} ${ARABIC} mPlusRounded1c notoSerif maShanZheng longCang`),
  it: fontKeys(`${ACCENTED} ${ARABIC} mPlusRounded1c notoSerif maShanZheng zcoolKuaiLe longCang`),
  ja: fontKeys("notoSansKR nanumGothic nanumMyeongjo gamjaFlower mPlusRounded1c notoSerif kosugiMaru"),
  ko: fontKeys(KOREAN),
  ru: fontKeys("notoSansKR merriweather nanumGothic nanumMyeongjo nanumPenScript kosugiMaru"),
  tr: fontKeys(`notoSansKR merriweather cairo amiri elMessiri lalezar mada markaziText lemonada reemKufi ibmPlexSans
    katibeh rakkas jomhuria kufam mPlusRounded1c notoSerif`),
  uk: fontKeys("notoSansKR merriweather elMessiri ibmPlexSans mPlusRounded1c notoSerif"),
  zh: fontKeys(`notoSansKR nanumGothic nanumMyeongjo kosugiMaru zcoolXiaoWei zcoolQingKeHuangYou maShanZheng
    zcoolKuaiLe longCang`),
};

/**
 * Names every font of the table, but by hand: a new one has to be added here as well, or languages
 * without a list of their own will not offer it.
 */
const ALL =
  fontKeys(`${KOREAN} ${ARABIC} vibes mPlusRounded1c notoSerif kosugiMaru zcoolXiaoWei zcoolQingKeHuangYou
  maShanZheng zcoolKuaiLe longCang`);

/**
 * The code must match exactly: "fr" finds its list, while "en" or "fr-CA" gets all fonts. The
 * array is the shared one, not a copy, so callers must not change it.
 */
export function noteFontsForLanguage(language: string): readonly NoteFontKey[] {
  return BY_LANGUAGE[language] ?? ALL;
}
