import type { RandomSource } from "./randomSource";

const ADJECTIVES =
  "Quiet,Borrowed,Salt,Northern,Paper,Hidden,Last,Crooked,Golden,Distant,Unwritten,Winter".split(",");
const THINGS =
  "Lighthouse,Orchard,River,Map,Garden,Letter,Harbour,Clockmaker,Bridge,Archive,Island,Kitchen".split(",");
const PLACES = "Lisbon,the North Sea,Kyoto,the Old Town,Valparaíso,the High Plains,Tromsø,Nowhere".split(",");
const GIVEN = "Ann,Mateo,Yuna,Ingrid,Tariq,Jane,Olu,Sofia,Henrik,Mei,Clara,Davit,Noor,Lucas,Ewa,Samuel".split(
  ",",
);
const MIDDLE = "Lee,Maria,J.,van,O.".split(",");
const FAMILY =
  "Park,Almeida,Berg,Castellanos,Okafor,Lindqvist,Haddad,Moreau,Tanaka,Whitlock,Novak,Ferreira,Quist,Imran".split(
    ",",
  );
const OTHER_TITLES =
  "겨울 바다의 편지,작은 서점의 밤,雨の図書館,海边的钟表匠,حديقة الرسائل,Ночной причал".split(",");
const OTHER_NAMES = "한소라,김도윤,佐藤 美和,陈安,ليلى حداد,Вера Лунина".split(",");
const SENTENCES = [
  "She kept the light burning long after the last ship had gone.",
  "A house remembers every door that was ever closed in anger.",
  "Nobody reads a map twice in the same way.",
  "The chapter on memory changes how the first part reads.",
  "Why does he never answer the letter?",
  "Small habits outlast great plans; that is the whole book in a line.",
  "What we call silence is only the sea when it listens.",
];

export function sampleTitle(random: RandomSource): string {
  if (random.chance(0.06)) return `${random.pick(OTHER_TITLES)} ${random.between(1, 9)}`;
  const forms = [
    () => `The ${random.pick(ADJECTIVES)} ${random.pick(THINGS)}`,
    () => `The ${random.pick(THINGS)} of ${random.pick(PLACES)}`,
    () => `${random.pick(ADJECTIVES)} ${random.pick(THINGS)}s, ${random.pick(ADJECTIVES)} Days`,
    () => `A ${random.pick(THINGS)} in ${random.pick(PLACES)}`,
    () => `Reading the ${random.pick(THINGS)}`,
  ];
  return random.pick(forms)();
}

export function sampleName(random: RandomSource): string {
  if (random.chance(0.06)) return random.pick(OTHER_NAMES);
  const middle = random.chance(0.2) ? `${random.pick(MIDDLE)} ` : "";
  return `${random.pick(GIVEN)} ${middle}${random.pick(FAMILY)}`;
}

export function sampleText(random: RandomSource, sentences: number): string {
  return Array.from({ length: sentences }, () => random.pick(SENTENCES)).join(" ");
}
