import { isNoteFont, type NoteFontKey } from "@/model/notes/noteFonts";

/** The families of one font, the first first, and what tells the browser where their files are. */
interface FontFiles {
  families: string[];
  load: () => Promise<unknown>;
}

const font = (family: string, load: () => Promise<unknown>): FontFiles => ({ families: [family], load });

/**
 * Only those pieces of a font are fetched whose letters a text has. Those for longer texts have a bold of their own: what
 * a browser makes of the others is enough for a word.
 */
const FILES: Record<NoteFontKey, FontFiles> = {
  notoSansKR: font("Noto Sans", () =>
    Promise.all([import("@fontsource/noto-sans/400.css"), import("@fontsource/noto-sans/700.css")]),
  ),
  merriweather: font("Merriweather", () =>
    Promise.all([import("@fontsource/merriweather/400.css"), import("@fontsource/merriweather/700.css")]),
  ),
  nanumGothic: font("Nanum Gothic", () => import("@fontsource/nanum-gothic/400.css")),
  nanumMyeongjo: font("Nanum Myeongjo", () => import("@fontsource/nanum-myeongjo/400.css")),
  nanumPenScript: font("Nanum Pen Script", () => import("@fontsource/nanum-pen-script/400.css")),
  gowunBatang: font("Gowun Batang", () => import("@fontsource/gowun-batang/400.css")),
  gowunDodum: font("Gowun Dodum", () => import("@fontsource/gowun-dodum/400.css")),
  orbit: font("Orbit", () => import("@fontsource/orbit/400.css")),
  hahmlet: font("Hahmlet", () => import("@fontsource/hahmlet/400.css")),
  doHyeon: font("Do Hyeon", () => import("@fontsource/do-hyeon/400.css")),
  gugi: font("Gugi", () => import("@fontsource/gugi/400.css")),
  songMyung: font("Song Myung", () => import("@fontsource/song-myung/400.css")),
  gamjaFlower: font("Gamja Flower", () => import("@fontsource/gamja-flower/400.css")),
  singleDay: font("Single Day", () => import("@fontsource/single-day/400.css")),
  blackHanSans: font("Black Han Sans", () => import("@fontsource/black-han-sans/400.css")),
  jua: font("Jua", () => import("@fontsource/jua/400.css")),
  // It has no weight of 400.
  sunFlower: font("Sunflower", () => import("@fontsource/sunflower/500.css")),
  dokdo: font("Dokdo", () => import("./dokdo.css")),
  gaegu: font("Gaegu", () => import("@fontsource/gaegu/400.css")),
  stylish: font("Stylish", () => import("@fontsource/stylish/400.css")),
  yeonSung: font("Yeon Sung", () => import("@fontsource/yeon-sung/400.css")),
  eastSeaDokdo: font("East Sea Dokdo", () => import("@fontsource/east-sea-dokdo/400.css")),
  cuteFont: font("Cute Font", () => import("@fontsource/cute-font/400.css")),
  poorStory: font("Poor Story", () => import("@fontsource/poor-story/400.css")),
  kirangHaerang: font("Kirang Haerang", () => import("@fontsource/kirang-haerang/400.css")),
  blackAndWhitePicture: font(
    "Black And White Picture",
    () => import("@fontsource/black-and-white-picture/400.css"),
  ),
  cairo: font("Cairo", () => import("@fontsource/cairo/400.css")),
  tajawal: font("Tajawal", () => import("@fontsource/tajawal/400.css")),
  almarai: font("Almarai", () => import("@fontsource/almarai/400.css")),
  amiri: font("Amiri", () => import("@fontsource/amiri/400.css")),
  changa: font("Changa", () => import("@fontsource/changa/400.css")),
  elMessiri: font("El Messiri", () => import("@fontsource/el-messiri/400.css")),
  lalezar: font("Lalezar", () => import("@fontsource/lalezar/400.css")),
  mada: font("Mada", () => import("@fontsource/mada/400.css")),
  scheherazade: font("Scheherazade New", () => import("@fontsource/scheherazade-new/400.css")),
  markaziText: font("Markazi Text", () => import("@fontsource/markazi-text/400.css")),
  lemonada: font("Lemonada", () => import("@fontsource/lemonada/400.css")),
  lateef: font("Lateef", () => import("@fontsource/lateef/400.css")),
  reemKufi: font("Reem Kufi", () => import("@fontsource/reem-kufi/400.css")),
  // Offered for Arabic and for Ukrainian, and neither family has the letters of both.
  ibmPlexSans: join(
    font("IBM Plex Sans Arabic", () => import("@fontsource/ibm-plex-sans-arabic/400.css")),
    font("IBM Plex Sans", () => import("@fontsource/ibm-plex-sans/400.css")),
  ),
  katibeh: font("Katibeh", () => import("@fontsource/katibeh/400.css")),
  rakkas: font("Rakkas", () => import("@fontsource/rakkas/400.css")),
  arefRuqaa: font("Aref Ruqaa", () => import("@fontsource/aref-ruqaa/400.css")),
  jomhuria: font("Jomhuria", () => import("@fontsource/jomhuria/400.css")),
  kufam: font("Kufam", () => import("@fontsource/kufam/400.css")),
  vibes: font("Vibes", () => import("@fontsource/vibes/400.css")),
  mPlusRounded1c: font("M PLUS Rounded 1c", () => import("@fontsource/m-plus-rounded-1c/400.css")),
  notoSerif: font("Noto Serif", () =>
    Promise.all([import("@fontsource/noto-serif/400.css"), import("@fontsource/noto-serif/700.css")]),
  ),
  kosugiMaru: font("Kosugi Maru", () => import("@fontsource/kosugi-maru/400.css")),
  zcoolXiaoWei: font("ZCOOL XiaoWei", () => import("@fontsource/zcool-xiaowei/400.css")),
  zcoolQingKeHuangYou: font(
    "ZCOOL QingKe HuangYou",
    () => import("@fontsource/zcool-qingke-huangyou/400.css"),
  ),
  maShanZheng: font("Ma Shan Zheng", () => import("@fontsource/ma-shan-zheng/400.css")),
  zcoolKuaiLe: font("ZCOOL KuaiLe", () => import("@fontsource/zcool-kuaile/400.css")),
  longCang: font("Long Cang", () => import("@fontsource/long-cang/400.css")),
};

/** "Noto Sans" has no letters of these languages; its sisters differ in how they draw the signs that all three share. */
const EAST_ASIAN: Record<string, FontFiles> = {
  ja: font("Noto Sans JP", () => import("@fontsource/noto-sans-jp/400.css")),
  zh: font("Noto Sans SC", () => import("@fontsource/noto-sans-sc/400.css")),
  ko: font("Noto Sans KR", () => import("@fontsource/noto-sans-kr/400.css")),
};

/**
 * Korean fonts have no accented letters. In those for longer texts, all letters but the Korean ones come from another
 * font; the others are chosen for the very look of their letters.
 */
const WITH_ACCENTS = new Map([
  [FILES.nanumGothic, FILES.notoSansKR],
  [FILES.nanumMyeongjo, FILES.notoSerif],
  [FILES.songMyung, FILES.notoSerif],
]);

/** What a font consists of for a reader of this language. A key that is no font stands for "Noto Sans". */
export function noteFontFiles(key: string, language: string): FontFiles {
  const files = FILES[isNoteFont(key) ? key : "notoSansKR"];
  if (files === FILES.notoSansKR) return join(files, EAST_ASIAN[language] ?? EAST_ASIAN.ko!);
  const accented = language === "ko" ? undefined : WITH_ACCENTS.get(files);
  return accented ? join(accented, files) : files;
}

function join(first: FontFiles, second: FontFiles): FontFiles {
  return {
    families: [...first.families, ...second.families],
    load: () => Promise.all([first.load(), second.load()]),
  };
}
