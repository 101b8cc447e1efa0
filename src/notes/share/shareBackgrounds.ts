import type { SettingsModel } from "@/model/settings/SettingsModel";

export const BACKGROUND_KINDS = ["solid", "gradation", "image"] as const;
export type BackgroundKind = (typeof BACKGROUND_KINDS)[number];

/** What a shared picture is drawn on. */
export interface ShareBackground {
  /** As the setting `noteBgId` has it: "image_12". */
  id: string;
  kind: BackgroundKind;
  name: string;
  /** White words can be read on it; else black ones. */
  isDark: boolean;
  /** How much of black or white, whichever suits it, lies between the background and the words. */
  dim: number;
  /** One colour, or two that run from the lower left to the upper right; none for a drawn picture. */
  colors: string[];
}

type Tone = "light" | "dark";

const SOLID: [name: string, tone: Tone, color: string][] = [
  ["White", "light", "#ffffff"],
  ["Black", "dark", "#000000"],
  ["f04393", "dark", "#f04393"],
  ["Background", "light", "#f8f0e5"],
  ["Primary 50", "light", "#9db9cf"],
  ["Accent 50", "light", "#e3ce86"],
  ["Very soft yellow", "light", "#dbeb82"],
  ["f9c449", "light", "#f9c449"],
  ["dc8665", "light", "#dc8665"],
  ["Very soft red", "light", "#eb9282"],
  ["Very soft cyan", "light", "#82ebe0"],
  ["138086", "dark", "#138086"],
  ["3c4cad", "dark", "#3c4cad"],
  ["534666", "dark", "#534666"],
  ["Very soft lime green", "light", "#82eb92"],
  ["Very soft pink", "light", "#eb82c1"],
  ["Primary", "dark", "#3b739f"],
  ["Accent", "dark", "#c89d0d"],
];

const GRADATIONS: [name: string, tone: Tone, from: string, to: string][] = [
  ["50 shades of grey", "dark", "#bdc3c7", "#2c3e50"],
  ["Royal", "dark", "#141e30", "#243b55"],
  ["Primary", "dark", "#3b739f", "#b0c7d8"],
  ["Morning Salad", "light", "#b7f8db", "#50a7c2"],
  ["Almost", "light", "#ddd6f3", "#faaca8"],
  ["Cantle Care", "light", "#ffc3a0", "#ffafbd"],
  ["A lost memory", "light", "#de6262", "#ffb88c"],
  ["Vanusa", "dark", "#da4453", "#89216b"],
  ["Cherry", "dark", "#eb3349", "#f45c43"],
  ["Aubergine", "dark", "#aa076b", "#61045f"],
  ["Mauve", "dark", "#42275a", "#734b6d"],
  ["Can you feel the love tonight", "dark", "#4568dc", "#b06ab3"],
  ["Kashmir", "dark", "#614385", "#516395"],
  ["Sublime Vivid", "dark", "#fc466b", "#3f5efb"],
  ["Summer", "light", "#22c1c3", "#fdbb2d"],
  ["Dusk", "light", "#ffd89b", "#19547b"],
  ["Frost", "dark", "#000428", "#004e92"],
  ["Meridian", "dark", "#283c86", "#45a247"],
  ["Green Beach", "light", "#02aab0", "#00cdac"],
  ["Lush", "light", "#56ab2f", "#a8e063"],
  ["Sexy Blue", "light", "#2193b0", "#6dd5ed"],
  ["Pale wood", "light", "#eacda3", "#d6ae7b"],
  ["Learning and Leading", "light", "#f7971e", "#ffd200"],
  ["Dawn", "dark", "#f3904f", "#3b4371"],
  ["Azure Pop", "light", "#ef32d9", "#89fffd"],
  ["Love Couple", "dark", "#3a6186", "#89253e"],
  ["Limeade", "light", "#a1ffce", "#faffd1"],
];

const IMAGES: [name: string, tone: Tone, dim: number][] = [
  ["Breakfast on jupiter", "dark", 0.3],
  ["Night space and a person", "dark", 0.2],
  ["Light Bulb with hand", "dark", 0.3],
  ["Gray Storm", "dark", 0],
  ["Body of water between green leafed trees", "dark", 0.4],
  ["Maple Leaves on brown floor", "dark", 0.4],
  ["Pink clouds", "dark", 0],
  ["Yellow cube", "dark", 0.2],
  ["Silhouette of person hand during sunset", "dark", 0.1],
  ["Feather over hand", "dark", 0],
  ["Silhouette of man sitting on bench during sunset", "dark", 0.3],
  ["Person raising both hands", "light", 0],
  ["Waves of body of water splashing on sand", "dark", 0.2],
  ["Foggy forest during foggy weather", "dark", 0.3],
  ["Sunlight and mountains", "dark", 0.1],
  ["Person wearing orange and gray Nike shoes", "dark", 0.4],
  ["Brown mountain cliff with starry sky", "dark", 0],
  ["Swan floating on body of water", "light", 0],
  ["Brown sand under blue sky during daytime", "dark", 0],
  ["Sea under white clouds at golden hour", "dark", 0.3],
  ["Desert", "light", 0.1],
  ["Moon", "dark", 0],
  ["Magma", "dark", 0],
  ["Dark leaf", "dark", 0],
  ["Dark road", "dark", 0.2],
  ["Pink Mountain", "light", 0],
  ["Rainbow Corner", "dark", 0],
  ["Purple", "light", 0],
  ["Kayak", "dark", 0],
  ["Painted Brick Wall", "light", 0],
  ["Airplane with Pink Sky", "dark", 0],
  ["Orange Cocktail", "light", 0],
  ["Death Valley", "dark", 0],
  ["Yellow Wall", "light", 0],
  ["Automn", "dark", 0],
  ["Fried Egg", "light", 0],
  ["Chair", "dark", 0],
  ["White Baloon", "light", 0],
  ["Multicolored Stripped Wall", "dark", 0],
  ["Marble", "light", 0],
  ["Violin", "dark", 0],
  ["Blue Lemo", "light", 0],
  ["Mountain Sunset", "dark", 0.1],
  ["Tiger", "dark", 0.1],
  ["Sunset and Elephants", "dark", 0.1],
  ["Sunset in Mountain", "dark", 0.2],
  ["Stars", "dark", 0.2],
  ["Pastel Water", "light", 0.2],
  ["Sand Footprint", "dark", 0.2],
  ["Brownie", "dark", 0.3],
  ["Mountain and road", "dark", 0.3],
  ["Light Sea", "light", 0.3],
  ["Sand", "dark", 0.3],
  ["Aurora", "dark", 0.3],
  ["Waterfall", "dark", 0.4],
  ["Pink Pelicon", "dark", 0.4],
  ["Grass", "dark", 0.5],
  ["Swallow", "light", 0.5],
  ["Black Sand", "dark", 0.6],
  ["Night City", "dark", 0.6],
];

function background(
  kind: BackgroundKind,
  place: number,
  name: string,
  tone: Tone,
  colors: string[],
  dim = 0,
) {
  return { id: `${kind}_${place}`, kind, name, isDark: tone === "dark", dim, colors };
}

/** All backgrounds, those of one kind together and in the order in which they are offered. */
export const shareBackgrounds: readonly ShareBackground[] = [
  ...SOLID.map(([name, tone, color], index) => background("solid", index, name, tone, [color])),
  ...GRADATIONS.map(([name, tone, ...colors], index) => background("gradation", index, name, tone, colors)),
  ...IMAGES.map(([name, tone, dim], index) => background("image", index, name, tone, [], dim)),
];

export function backgroundsOfKind(kind: BackgroundKind): readonly ShareBackground[] {
  return shareBackgrounds.filter((each) => each.kind === kind);
}

const anyOf = <T>(list: readonly T[]): T => list[Math.floor(Math.random() * list.length)]!;

/** Each kind is as likely as the others, however many there are of it. */
export function randomBackground(): ShareBackground {
  return anyOf(backgroundsOfKind(anyOf(BACKGROUND_KINDS)));
}

/** The background that the reader has chosen for his notes, or any. */
export function noteBackgroundFor({ noteBgId }: Pick<SettingsModel, "noteBgId">): ShareBackground {
  return shareBackgrounds.find(({ id }) => id === noteBgId) ?? randomBackground();
}
