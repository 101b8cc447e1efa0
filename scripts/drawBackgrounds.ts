import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";

/**
 * Draws the pictures on which notes are shared: `npx tsx scripts/drawBackgrounds.ts`. The same each time. What matters
 * lies in the middle, since a card may be a tall or a wide part of its picture, and is quiet enough for words.
 */

type Point = [x: number, y: number];

interface NoiseOptions {
  gain?: number;
  bias?: number;
  octaves?: number;
  kind?: "fractalNoise" | "turbulence";
  /** Where it begins and ends, from the top. */
  from?: number;
  to?: number;
  turn?: number;
}

/** A picture of 1000 by 1000. Each brush paints over what is there. */
class Picture {
  private readonly parts: string[] = [];
  private readonly defs: string[] = [];
  private state: number;

  constructor(seed: number) {
    this.state = seed * 7919 + 1;
  }

  random(from = 0, to = 1): number {
    this.state = (Math.imul(this.state, 1664525) + 1013904223) >>> 0;
    return from + ((to - from) * this.state) / 2 ** 32;
  }

  paint(part: string): this {
    this.parts.push(part);
    return this;
  }

  private define(kind: (id: string) => string): string {
    const id = `d${this.defs.length}`;
    this.defs.push(kind(id));
    return `url(#${id})`;
  }

  /** From top to bottom when no direction is given. */
  gradient(colors: string[], direction = 'x2="0" y2="1"'): string {
    const stops = colors.map((color, index) => {
      const [tone, at = (100 * index) / (colors.length - 1)] = color.split("@");
      return `<stop offset="${at}%" stop-color="${tone}"/>`;
    });
    return this.define((id) => `<linearGradient id="${id}" ${direction}>${stops.join("")}</linearGradient>`);
  }

  sky(...colors: string[]): this {
    return this.rect(0, 0, 1000, 1000, colors.length > 1 ? this.gradient(colors) : colors[0]!);
  }

  rect(x: number, y: number, width: number, height: number, fill: string, more = ""): this {
    return this.paint(`<rect x="${x}" y="${y}" width="${width}" height="${height}" fill="${fill}" ${more}/>`);
  }

  disc(x: number, y: number, r: number, fill: string, more = ""): this {
    return this.paint(`<circle cx="${r1(x)}" cy="${r1(y)}" r="${r1(r)}" fill="${fill}" ${more}/>`);
  }

  path(d: string, fill: string, more = ""): this {
    return this.paint(`<path d="${d}" fill="${fill}" ${more}/>`);
  }

  line(d: string, color: string, width: number, more = ""): this {
    const ends = 'stroke-linecap="round" stroke-linejoin="round"';
    return this.paint(
      `<path d="${d}" fill="none" stroke="${color}" stroke-width="${width}" ${ends} ${more}/>`,
    );
  }

  /** Light that fades from a point. */
  glow(x: number, y: number, r: number, color: string, opacity = 1): this {
    const fill = this.define(
      (id) =>
        `<radialGradient id="${id}"><stop stop-color="${color}" stop-opacity="${opacity}"/><stop offset=".45" stop-color="${color}" stop-opacity="${r3(opacity * 0.32)}"/><stop offset="1" stop-color="${color}" stop-opacity="0"/></radialGradient>`,
    );
    return this.disc(x, y, r, fill);
  }

  /**
   * Clouds, smoke, grain, veins: the higher the frequency, the finer. A higher gain has harder edges, a lower bias less
   * of it.
   */
  noise(color: string, frequency: string, options: NoiseOptions = {}): this {
    const { gain = 3, bias = -1.4, octaves = 4, kind = "fractalNoise", from = 0, to = 1000, turn } = options;
    const [red, green, blue] = [1, 3, 5].map((place) =>
      r3(Number.parseInt(color.slice(place, place + 2), 16) / 255),
    );
    const seed = Math.floor(this.random(1, 99));
    const filter = this.define(
      (id) =>
        `<filter id="${id}" x="0" y="0" width="1" height="1" color-interpolation-filters="sRGB"><feTurbulence type="${kind}" baseFrequency="${frequency}" numOctaves="${octaves}" seed="${seed}"/><feColorMatrix values="0 0 0 0 ${red} 0 0 0 0 ${green} 0 0 0 0 ${blue} ${gain} 0 0 0 ${bias}"/></filter>`,
    );
    const paint = `filter="${filter}"`;
    if (!turn) return this.rect(0, from, 1000, to - from, "#000", paint);
    return this.rect(-250, -250, 1500, 1500, "#000", `${paint} transform="rotate(${turn} 500 500)"`);
  }

  blur(deviation: number): string {
    const filter = this.define(
      (id) =>
        `<filter id="${id}" x="-50%" y="-50%" width="200%" height="200%"><feGaussianBlur stdDeviation="${deviation}"/></filter>`,
    );
    return `filter="${filter}"`;
  }

  /** A line of hills across the picture, filled down to its edge. */
  ridge(y: number, height: number, color: string, { waves = 2, rough = 0.4, more = "" } = {}): this {
    const phases = [1, 2.3, 5.1, 11.7].map((factor, index) => ({
      factor: factor * waves,
      share: rough ** index,
      phase: this.random(0, 7),
    }));
    const points = Array.from({ length: 51 }, (_, index): Point => {
      const x = index * 20;
      const sum = phases.reduce(
        (all, { factor, share, phase }) => all + share * Math.sin((x / 1000) * factor * Math.PI + phase),
        0,
      );
      return [x, y - (height * sum) / 2];
    });
    return this.path(`M0 1000L${points.map(pointText).join(" ")}L1000 1000Z`, color, more);
  }

  /** Mountains with edges, lit from one side. */
  peaks(y: number, height: number, count: number, color: string, shade: string): this {
    const width = 1000 / count;
    for (let index = -1; index <= count; index++) {
      const x = (index + 0.5) * width + this.random(-0.3, 0.3) * width;
      const top = y - height * this.random(0.55, 1);
      const reach = width * this.random(0.9, 1.3);
      const edge = [0.25, 0.5, 0.75].map(
        (share): Point => [x + this.random(-0.12, 0.16) * reach, top + (1000 - top) * share * 0.6],
      );
      this.path(`M${x - reach} 1000L${pointText([x, top])}L${r1(x + reach)} 1000Z`, color);
      this.path(
        `M${pointText([x, top])}L${edge.map(pointText).join(" ")}L${r1(x + reach * 0.2)} 1000L${r1(x + reach)} 1000Z`,
        shade,
      );
    }
    return this;
  }

  stars(count: number, until = 1000, color = "#fff"): this {
    for (const [size, share] of [
      [1.1, 0.7],
      [1.9, 0.25],
      [3, 0.05],
    ] as const) {
      const dots = Array.from(
        { length: Math.round(count * share) },
        () => `M${pointText([this.random(0, 1000), this.random(0, until)])}h0`,
      );
      this.line(dots.join(""), color, size * 2, `opacity="${r1(this.random(0.6, 0.9))}"`);
    }
    return this;
  }

  /** A row of fir trees that stand on a height. */
  firs(y: number, size: number, count: number, color: string, more = ""): this {
    const trees = Array.from({ length: count }, (_, index) => {
      const x = ((index + this.random(0.1, 0.9)) * 1000) / count;
      const height = size * this.random(0.6, 1.15);
      const steps = 5;
      const side = (sign: number) =>
        Array.from({ length: steps }, (_, step) => {
          const reach = (height * 0.2 * (step + 1)) / steps;
          const down = y - height * 0.94 + (height * (step + 1)) / steps;
          return `L${r0(x + sign * reach)} ${r0(down)}L${r0(x + sign * reach * 0.55)} ${r0(down - height * 0.03)}`;
        }).join("");
      return `M${r0(x)} ${r0(y - height)}${side(1)}L${r0(x)} ${r0(y + 20)}M${r0(x)} ${r0(y - height)}${side(-1)}L${r0(x)} ${r0(y + 20)}`;
    });
    return this.path(trees.join(""), color, more).rect(0, y - 2, 1000, 1002 - y, color, more);
  }

  /** Glints and small waves, longer and further apart the nearer they are. */
  ripples(from: number, to: number, color: string, count = 60, centre = 500, spread = 500): this {
    const strokes = Array.from({ length: count }, () => {
      const nearness = this.random() ** 1.6;
      const y = from + (to - from) * nearness;
      const length = 12 + 110 * nearness * this.random(0.4, 1);
      const x = centre + this.random(-1, 1) * spread * (0.25 + 0.75 * nearness);
      return `M${r0(x - length / 2)} ${r0(y)}q${r0(length / 2)} ${r0(this.random(-6, 6) * nearness)} ${r0(length)} 0`;
    });
    return this.line(strokes.join(""), color, 3);
  }

  toString(): string {
    const defs = this.defs.length > 0 ? `<defs>${this.defs.join("")}</defs>` : "";
    const body = this.parts.join("").replace(/ +\/>/g, "/>");
    return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1000 1000" width="1000" height="1000">${defs}${body}</svg>\n`;
  }
}

const r0 = (value: number) => Math.round(value);
const r1 = (value: number) => Math.round(value * 10) / 10;
const r3 = (value: number) => Math.round(value * 1000) / 1000;
const pointText = ([x, y]: Point) => `${r0(x)} ${r0(y)}`;
const at = (x: number, y: number, scale = 1, turn = 0) =>
  `transform="translate(${r1(x)} ${r1(y)}) rotate(${r1(turn)}) scale(${r3(scale)})"`;

/** Outlines around 0 0, standing on it or centred. */
const PERSON =
  "M-9-104a11 11 0 1 1 18 0c9 3 14 9 15 20l4 34-9 2-6-28-1 26 5 50h-12l-5-44-5 44h-12l5-50-1-26-6 28-9-2 4-34c1-11 6-17 15-20Z";
const ARMS_UP =
  "M-9-104a11 11 0 1 1 18 0c6 1 9 0 13-5l15-26 8 5-14 30c-4 8-8 12-13 15l-1 35 5 50h-12l-5-44-5 44h-12l5-50-1-35c-5-3-9-7-13-15l-14-30 8-5 15 26c4 5 7 6 13 5Z";
const LEAF = "M0-100C45-60 55 10 0 100-55 10-45-60 0-100Z";
const MAPLE =
  "M0-100l16 34 24-14-4 44 34-20-2 22 32 2-24 28 12 14-46 18 6 16-44-6 2 62h-12l2-62-44 6 6-16-46-18 12-14-24-28 32-2-2-22 34 20-4-44 24 14Z";
const SWALLOW =
  "M-120-40C-70-50-30-30 0 0c40-40 90-60 150-60-50 16-90 46-116 84 18 20 36 50 46 96-26-30-46-48-64-58-4 22-14 44-30 66 2-28 0-52-8-72C-50 40-90 4-120-40Z";

type Scene = (picture: Picture) => unknown;

const scenes: Scene[] = [
  // Breakfast on jupiter
  (p) => {
    p.sky("#120c24", "#3a1f4a", "#7a3f52").stars(120, 560);
    p.paint('<clipPath id="c"><circle cx="500" cy="400" r="270"/></clipPath><g clip-path="url(#c)">');
    p.rect(230, 130, 540, 540, "#c98a5e");
    for (const [y, height, color] of [
      [130, 60, "#9c6047"],
      [215, 34, "#e8bd8d"],
      [262, 46, "#a8674a"],
      [330, 24, "#edcba0"],
      [372, 60, "#b9754f"],
      [452, 30, "#e3b283"],
      [500, 54, "#94573f"],
      [572, 26, "#d9a273"],
      [610, 60, "#7d4836"],
    ] as const)
      p.path(`M230 ${y}q135 -14 270 4t270 -6v${height}q-135 14 -270 -4t-270 6z`, color);
    p.paint(
      '<ellipse cx="610" cy="486" rx="62" ry="26" fill="#b5472f"/><path d="M500 130a270 270 0 1 0 0 540 330 330 0 0 1 0-540Z" fill="#120c24" opacity=".45"/></g>',
    );

    p.rect(0, 760, 1000, 240, p.gradient(["#5a3040", "#24121f"]));
    p.path("M430 690h140v30c0 40-26 62-70 62s-70-22-70-62Z", "#f4e6d3").line(
      "M570 704c40-6 44 44-4 44",
      "#f4e6d3",
      12,
    );
    p.line("M480 668c-14-20 14-30 0-52M518 668c-14-20 14-30 0-52", "#fff", 5, 'opacity=".35"');
  },
  // Night space and a person
  (p) => {
    p.sky("#050a1c", "#14224a", "#3b3a6d", "#8a5a7c");
    p.noise("#8fa3ff", ".002 .006", { gain: 2.4, bias: -1.25, turn: -28 });
    p.stars(320, 800).ridge(800, 60, "#0b0d1d", { waves: 1 });
    p.path(PERSON, "#0b0d1d", at(560, 800, 1.05));
  },
  // Light bulb with hand
  (p) => {
    p.sky("#0c0d12", "#1b1a1f").glow(500, 400, 520, "#ffb648", 0.5).glow(500, 400, 210, "#ffe3a1", 0.8);
    p.path(
      "M500 270c-78 0-130 56-130 126 0 62 44 84 62 150h136c18-66 62-88 62-150 0-70-52-126-130-126Z",
      "#ffe9bd",
      'opacity=".35"',
    );
    p.line("M456 536l14-112 30 34 30-34 14 112", "#fff3cf", 6).path(
      "M438 556h124v22H438zM442 586h116v20H442zM452 614h96l-20 30h-56z",
      "#8d8a86",
    );
    p.path(
      "M398 1000c0-110-40-160-34-230 4-50 46-84 66-130l26 10c-8 50 4 74 44 74s52-24 44-74l26-10c20 46 62 80 66 130 6 70-34 120-34 230Z",
      "#2b1d18",
    );
  },
  // Gray storm
  (p) => {
    p.sky("#2a2f36", "#4b525b", "#70767d");
    p.noise("#14181d", ".003 .008", { gain: 4, bias: -1.9 }).noise("#b8bec6", ".004 .011", {
      gain: 3,
      bias: -1.75,
    });
    p.ridge(900, 40, "#16191d", { waves: 1 });
  },
  // Body of water between green leafed trees
  (p) => {
    p.sky("#dfe9c2", "#9fbe7c", "#4f7a48").glow(500, 260, 420, "#fffbd6", 0.9);
    p.firs(620, 300, 16, "#5f8f55").firs(660, 240, 13, "#3d6e41");
    p.path(
      "M430 640C380 760 150 860 0 1000h1000C850 860 620 760 570 640Z",
      p.gradient(["#cfe0a9", "#3f7763", "#173c3a"]),
    );
    p.ripples(670, 990, "#ecf5cf", 46, 500, 330);
    for (const side of [-1, 1])
      for (let row = 0; row < 46; row++)
        p.path(
          LEAF,
          ["#1f4a2a", "#2c6235", "#3b7a3f"][row % 3]!,
          at(500 + side * p.random(300, 520), p.random(0, 1000), p.random(0.3, 0.8), p.random(0, 360)),
        );
  },
  // Maple leaves on brown floor
  (p) => {
    p.sky("#4a2f1f");
    for (let row = 0; row < 9; row++)
      p.rect(0, row * 112, 1000, 108, ["#5b3a26", "#51331f", "#634029"][row % 3]!);
    p.noise("#2a170c", ".002 .12", { gain: 2, bias: -1.1 });
    const colors = ["#c4451c", "#e07b21", "#a8321b", "#e8a32c", "#8c2a17"];
    for (let leaf = 0; leaf < 26; leaf++)
      p.path(
        MAPLE,
        colors[leaf % 5]!,
        at(p.random(0, 1000), p.random(0, 1000), p.random(0.5, 1.1), p.random(0, 360)),
      );
  },
  // Pink clouds
  (p) => {
    p.sky("#4b3a78", "#94528a", "#c46a86");
    p.noise("#ffb3c7", ".003 .007", { gain: 2.6, bias: -1.35 }).noise("#5b2f68", ".005 .012", {
      gain: 3.4,
      bias: -1.8,
    });
  },
  // Yellow cube
  (p) => {
    p.sky("#c48a12");
    for (let row = -1; row < 7; row++)
      for (let column = -1; column < 6; column++) {
        const place = at(column * 208 + (row % 2 ? 104 : 0), row * 180);
        p.path("M0 0l104 60-104 60-104-60z", "#dba52a", place).path(
          "M-104 60l104 60v120l-104-60z",
          "#b57c10",
          place,
        );
        p.path("M104 60L0 120v120l104-60z", "#96640c", place);
      }
  },
  // Silhouette of person hand during sunset
  (p) => {
    p.sky("#2c1b4b", "#a33f5b", "#f08a4b", "#ffd27a")
      .glow(500, 560, 330, "#fff0b8", 1)
      .disc(500, 560, 84, "#fff6d6");
    p.path(
      "M420 1000c8-110-10-170-60-240-22-32 8-56 36-30l58 56-22-250c-4-40 40-44 46-4l24 180 4-226c0-42 46-42 48 0l6 226 30-190c6-40 50-34 46 6l-16 210 40-104c14-36 54-20 42 18l-46 170c-12 50-24 110-22 178Z",
      "#1c0f24",
    );
  },
  // Feather over hand
  (p) => {
    p.sky("#171d26", "#2e3b47", "#1b242c").glow(520, 380, 420, "#8fb0bd", 0.45);
    const barbs = Array.from({ length: 44 }, (_, index) => {
      const y = -230 + index * 9;
      const reach = 74 * Math.sin(((index + 3) / 48) * Math.PI) ** 0.7;
      return `M0 ${y}q${r0(reach * 0.6)} 2 ${r0(reach)} -34M0 ${y}q${r0(-reach * 0.6)} 2 ${r0(-reach)} -34`;
    });
    p.line(barbs.join(""), "#e9f0f1", 6, `opacity=".75" ${at(510, 400, 1, 28)}`).line(
      "M0-262Q-12 0 6 240",
      "#fff",
      5,
      at(510, 400, 1, 28),
    );
    p.path(
      "M0 900c180-60 260-150 400-170 90-14 130 10 210 6 50-2 56 36 8 46l-110 20c140 6 250-30 330-60 44-16 66 26 26 48-120 66-260 120-420 128-160 8-270 60-444 82Z",
      "#0d1217",
    );
  },
  // Silhouette of man sitting on bench during sunset
  (p) => {
    p.sky("#33204f", "#8c3c5f", "#e8764a", "#ffc46b")
      .glow(500, 640, 360, "#ffe9ac", 0.9)
      .disc(500, 640, 72, "#fff3cd");
    p.rect(0, 700, 1000, 300, p.gradient(["#b9573f", "#3a1c36"])).ripples(712, 900, "#ffd493", 50, 500, 260);
    p.ridge(850, 24, "#160c1c", { waves: 1 });
    p.path("M360 768h290v12H360zM360 736h290v10H360zM380 730h10v130h-10zM620 730h10v130h-10z", "#160c1c");
    p.path(
      "M560 654a24 24 0 1 1 28 40c18 6 24 24 24 44l-2 34h-62l-34 6 6 78h-18l-12-84c-2-12 4-20 16-22l48-10c-2-30-4-58 6-68-2-6-2-12 0-18Z",
      "#160c1c",
    );
  },
  // Person raising both hands
  (p) => {
    p.sky("#fdf3e3", "#fbdcc0", "#f6c3a4").glow(500, 470, 360, "#fffdf5", 1);
    p.ridge(770, 90, "#efb294", { waves: 1 }).ridge(860, 60, "#d98e78", { waves: 1.4 });
    p.path(ARMS_UP, "#a65a52", at(500, 792, 1.3));
  },
  // Waves of body of water splashing on sand
  (p) => {
    p.sky("#b08a5e", "#a17a50", "#8d6842").noise("#5d4025", ".4", { gain: 1.4, bias: -0.8, octaves: 2 });
    for (const [y, color, height] of [
      [640, "#cfe3dc", 40],
      [600, "#e9f3ee", 34],
      [560, "#5f9c9a", 46],
      [500, "#dcece7", 26],
      [470, "#2f7a83", 50],
      [330, "#d2e7e4", 20],
      [310, "#1c5c6c", 50],
      [150, "#14495a", 40],
    ] as const) {
      const wave = `M0 0V${y}q125 ${height} 250 6t250 -${height / 2} 250 ${height} 250 -10V0Z`;
      p.path(wave, color);
    }
    p.noise("#ffffff", ".012 .03", { gain: 3.4, bias: -2.05, to: 560 });
  },
  // Foggy forest during foggy weather
  (p) => {
    p.sky("#a9b6b8", "#8b9b9d", "#6c7d7f");
    p.firs(520, 280, 15, "#8a9a9b")
      .rect(0, 0, 1000, 1000, "#b3c0c1", 'opacity=".25"')
      .firs(680, 380, 12, "#5f7173");
    p.rect(0, 0, 1000, 1000, p.gradient(["#b3c0c1", "#8fa0a1"]), 'opacity=".3"').firs(880, 500, 9, "#34464a");
    p.noise("#dfe7e8", ".002 .012", { gain: 2, bias: -1.05 });
  },
  // Sunlight and mountains
  (p) => {
    p.sky("#274b7a", "#6d7fa6", "#e8a66a").glow(640, 380, 380, "#fff0c0", 1);
    p.peaks(660, 300, 3, "#6a6f92", "#4d5279")
      .peaks(800, 260, 4, "#44507a", "#2f3a61")
      .peaks(940, 220, 5, "#243154", "#182340");
  },
  // Person wearing orange and gray Nike shoes
  (p) => {
    p.sky("#3d4145")
      .noise("#1d2023", ".5", { gain: 1.8, bias: -0.9, octaves: 2 })
      .noise("#8b9095", ".7", { gain: 1.6, bias: -1.05, octaves: 1 });
    for (const [x, turn] of [
      [385, -7],
      [615, 7],
    ] as const) {
      const place = at(x, 520, 1.25, turn);
      p.path(
        "M-62-170c0-40 124-40 124 0 6 70 22 130 14 220-6 70-30 118-76 118s-70-48-76-118c-8-90 8-150 14-220Z",
        "#d9d6d0",
        place,
      );
      p.path(
        "M-50-160c0-28 100-28 100 0 4 66 20 126 12 206-6 64-24 104-62 104s-56-40-62-104c-8-80 8-140 12-206Z",
        "#e3681f",
        place,
      );
      p.path("M-34-156c0-22 68-22 68 0l4 96h-76z", "#22262a", place).line(
        "M-32-34h64M-36-4h72M-38 26h76M-36 56h72",
        "#f3efe8",
        9,
        place,
      );
    }
  },
  // Brown mountain cliff with starry sky
  (p) => {
    p.sky("#060b1e", "#17264d", "#4b4a74").noise("#a8b4ff", ".002 .007", {
      gain: 2.2,
      bias: -1.2,
      turn: 60,
    });
    p.stars(340, 760);
    p.path(
      "M0 1000V520l90-30 60 40 70-90 80 30 50 90 40 10 30 120 80 60 60 130 100 40 70 80Z",
      "#5c3b2c",
    ).path("M0 1000V600l120 40 90-60 60 120 90 40 30 110 120 60 50 90Z", "#3c251d");
    p.path("M1000 1000V640l-80 20-60 90-90 30-40 110-90 110Z", "#4a2f25");
  },
  // Swan floating on body of water
  (p) => {
    p.sky("#dcebf0", "#c3dce4", "#a5c8d4").ripples(300, 980, "#f4fafb", 70).ripples(560, 980, "#86b2c1", 40);
    p.path(
      "M360 640c-20-90 90-120 160-110 60 8 80-20 70-80-8-50-50-70-50-120 0-44 70-60 96-20 16 24 2 34-22 30-30-4-36 18-20 50 30 60 46 150 4 214-36 56-200 70-238 36Z",
      "#ffffff",
    );
    p.path("M636 316l44 26-46 6z", "#e58b3a").path(
      "M390 600c40-60 130-70 190-46-40 50-120 76-190 46Z",
      "#e6eff2",
    );
    p.path("M370 670c70 30 190 24 244-24-10 60-214 80-244 24Z", "#ffffff", 'opacity=".45"');
  },
  // Brown sand under blue sky during daytime
  (p) => {
    p.sky("#123f70", "#1f5c95", "#4681ad@60", "#4681ad");
    p.path("M0 640c200-130 380-60 520-20s320-90 480-40v420H0Z", "#a8713f").path(
      "M0 640c200-130 380-60 520-20-160 40-180 220-520 250Z",
      "#7c4e29",
    );
    p.path("M0 860c260-120 460-20 620-60s260-60 380-20v220H0Z", "#8d5a31").path(
      "M0 860c260-120 460-20 620-60-180 70-260 160-620 160Z",
      "#5f3a1e",
    );
  },
  // Sea under white clouds at golden hour
  (p) => {
    p.sky("#4b6a94", "#c98f86", "#ffc078@62", "#ffc078")
      .noise("#fff1df", ".003 .012", { gain: 3, bias: -1.6 })
      .glow(500, 610, 300, "#fff0c4", 1);
    p.rect(0, 620, 1000, 380, p.gradient(["#e5a06b", "#6a5a78", "#26355a"])).ripples(
      630,
      980,
      "#ffe2ab",
      80,
      500,
      320,
    );
  },
  // Desert
  (p) => {
    p.sky("#fbe7c6", "#fbd7a5", "#f7c58c").disc(660, 300, 70, "#fff7e2");
    p.ridge(600, 110, "#f0b277", { waves: 0.9, rough: 0.2 })
      .ridge(720, 120, "#e59f63", { waves: 1.1, rough: 0.2 })
      .ridge(860, 110, "#d98d53", { waves: 0.8, rough: 0.2 });
  },
  // Moon
  (p) => {
    p.sky("#05060b", "#0e1220").stars(160).glow(500, 480, 460, "#93a4c8", 0.35);
    p.disc(500, 480, 250, p.gradient(["#a6a8a8", "#5f6368"], 'x2="1" y2="1"'));
    for (const [x, y, size] of [
      [420, 400, 54],
      [560, 350, 30],
      [590, 520, 64],
      [450, 580, 40],
      [360, 500, 24],
      [500, 460, 18],
      [640, 420, 20],
      [520, 660, 26],
    ] as const)
      p.disc(x, y, size, "#63676d", 'opacity=".55"').disc(
        x + size * 0.12,
        y + size * 0.12,
        size * 0.86,
        "#a4a7a8",
        'opacity=".6"',
      );
    p.path("M500 230a250 250 0 0 1 0 500 330 330 0 0 0 0-500Z", "#05060b", 'opacity=".55"');
  },
  // Magma
  (p) => {
    p.sky("#170807")
      .noise("#ff5a16", ".006", { gain: -9, bias: 1.7, kind: "turbulence" })
      .noise("#ffc04a", ".006", { gain: -14, bias: 1.2, kind: "turbulence" });
    p.noise("#0b0404", ".004", { gain: 4, bias: -1.9 });
  },
  // Dark leaf
  (p) => {
    p.sky("#0c1a16", "#11261f");
    for (let leaf = 0; leaf < 40; leaf++) {
      const place = at(p.random(0, 1000), p.random(0, 1000), p.random(1.1, 2.2), p.random(0, 360));
      p.path(LEAF, ["#12332a", "#17402f", "#0e2721", "#1c4a36"][leaf % 4]!, place).line(
        "M0-90V90M0-40l24-24M0-40l-24-24M0 0l30-28M0 0l-30-28M0 40l24-24M0 40l-24-24",
        "#2f6a4c",
        2,
        `${place} opacity=".6"`,
      );
    }
  },
  // Dark road
  (p) => {
    p.sky("#1a2029", "#39424d", "#707a82@58", "#707a82").firs(600, 130, 26, "#1d242a");
    p.rect(0, 600, 1000, 400, p.gradient(["#2a3134", "#14181a"])).path(
      "M478 600h44l330 400H148z",
      p.gradient(["#33383d", "#17191c"]),
    );
    p.path(
      "M497 612h6l4 40h-14zM492 676h16l6 56h-28zM484 764h32l10 84h-52zM470 888h60l12 112h-84z",
      "#d6d2c2",
    ).noise("#aab4bb", ".002 .01", { gain: 2, bias: -1.15, to: 560 });
  },
  // Pink mountain
  (p) => {
    p.sky("#fbe9ee", "#f9d2da", "#f5bcc6").disc(660, 300, 62, "#fff8f4");
    p.peaks(640, 260, 3, "#eaa5b6", "#dd91a6")
      .peaks(800, 220, 4, "#d98ba1", "#c9768f")
      .peaks(950, 170, 5, "#c77490", "#b5627f");
  },
  // Rainbow corner
  (p) => {
    p.sky("#1d2030", "#262a3d");
    for (const [index, color] of ["#a8323e", "#c06a2c", "#b9982f", "#3c8a58", "#2f6fa0", "#5a4794"].entries())
      p.disc(1000, 1000, 760 - index * 84, "none", `stroke="${color}" stroke-width="84"`);
    p.rect(0, 0, 1000, 1000, "#1d2030", 'opacity=".25"');
  },
  // Purple
  (p) => {
    p.sky("#efe3fb", "#d9c3f2", "#c6abea")
      .noise("#ffffff", ".002 .004", { gain: 2.6, bias: -1.3 })
      .noise("#b08ee0", ".003 .005", { gain: 2.6, bias: -1.5 });
  },
  // Kayak
  (p) => {
    p.sky("#0f5560", "#0d4552", "#0a3340")
      .noise("#7fd0cf", ".008 .02", { gain: 3, bias: -1.85 })
      .noise("#062630", ".006 .014", { gain: 3, bias: -1.6 });
    const place = at(500, 520, 1.15, 32);
    p.path("M0-250C56-120 56 120 0 250-56 120-56-120 0-250Z", "#d4572a", place).path(
      "M0-70c26 0 34 40 34 70S26 70 0 70-34 30-34 0-26-70 0-70Z",
      "#3a1a12",
      place,
    );
    p.disc(0, 0, 22, "#f1dfc4", place)
      .line("M-150 40L150-40", "#e9e2d4", 8, place)
      .path("M-196 36l52-8 4 26-50 10zM196-36l-52 8-4-26 50-10z", "#f2c14a", place);
  },
  // Painted brick wall
  (p) => {
    p.sky("#dfe6e4");
    for (let row = 0; row < 17; row++)
      for (let column = -1; column < 8; column++)
        p.rect(
          column * 140 + (row % 2 ? 70 : 0),
          row * 60,
          134,
          54,
          ["#f2f5f3", "#eaf0ee", "#f6f3ec", "#e7eef0"][Math.floor(p.random(0, 4))]!,
          'rx="3"',
        );
    p.noise("#b9d4d6", ".003 .004", { gain: 2.4, bias: -1.3 }).noise("#f3c9b5", ".003 .005", {
      gain: 2.6,
      bias: -1.5,
    });
  },
  // Airplane with pink sky
  (p) => {
    p.sky("#4a3874", "#9a5183", "#c87081").noise("#ffc9c9", ".002 .009", { gain: 2.6, bias: -1.5 });
    p.line("M80 760L520 430", "#fff", 10, 'opacity=".35"');
    p.path(
      "M0-120c12 0 16 24 16 50l110 76v22L16-8v70l34 28v16L0 92l-50 14V90l34-28V-8l-110 36V6l110-76c0-26 4-50 16-50Z",
      "#2c1f47",
      at(560, 400, 0.9, 53),
    );
  },
  // Orange cocktail
  (p) => {
    p.sky("#fff1dc", "#ffe0b8").glow(500, 470, 430, "#ffffff", 0.8);
    p.path("M390 330h220l-24 380c-2 30-170 30-172 0Z", "#ffffff", 'opacity=".7"').path(
      "M395 410h210l-19 296c-2 26-170 26-172 0Z",
      p.gradient(["#ffc34d", "#ff9a3c", "#f2704a"]),
    );
    p.disc(600, 330, 78, "#ffab40")
      .disc(600, 330, 64, "#ffe2ae")
      .disc(600, 330, 56, "#ffb85c")
      .line("M544 330h112M572 282l56 96M628 282l-56 96", "#ffe2ae", 6);
    p.line("M470 690L520 250l50-40", "#e8604c", 12)
      .rect(430, 470, 60, 60, "#fff", 'opacity=".4" rx="10" transform="rotate(14 460 500)"')
      .rect(510, 540, 60, 60, "#fff", 'opacity=".35" rx="10" transform="rotate(-18 540 570)"');
  },
  // Death valley
  (p) => {
    p.sky("#1c2c4c", "#5a4a66", "#b36a54@55", "#b36a54");
    p.ridge(560, 130, "#7d4a48", { waves: 1.6 })
      .ridge(640, 90, "#5e3638", { waves: 2 })
      .rect(0, 690, 1000, 310, p.gradient(["#8a5a45", "#3a2220"]));
    p.noise("#2a1615", ".012 .04", { gain: -12, bias: 0.9, octaves: 1, kind: "turbulence", from: 690 });
  },
  // Yellow wall
  (p) => {
    p.sky("#ffe28a", "#ffd768")
      .noise("#e9b53c", ".02", { gain: 1.6, bias: -0.95 })
      .noise("#ffffff", ".004 .003", { gain: 2, bias: -1.15 });
    p.path("M0 0h420L0 620Z", "#fff", 'opacity=".18"');
  },
  // Automn
  (p) => {
    p.sky("#8a3d1a", "#a9531f", "#5b2813");
    for (let tree = 0; tree < 9; tree++)
      p.rect(p.random(0, 980), 0, p.random(10, 34), 1000, "#2c150e", 'opacity=".7"');
    for (let leaf = 0; leaf < 90; leaf++)
      p.path(
        LEAF,
        ["#d9791e", "#b8481a", "#e0a02f", "#8e2f17"][leaf % 4]!,
        at(p.random(0, 1000), p.random(0, 1000) ** 1.12, p.random(0.16, 0.42), p.random(0, 360)),
      );
  },
  // Fried egg
  (p) => {
    p.sky("#bfe3e0", "#a9d7d6");
    p.path(
      "M500 250c110-30 200 20 230 110 40 30 70 100 30 180 0 110-110 190-210 170-90 60-230 10-260-90-80-50-70-180 10-220 20-90 110-150 200-150Z",
      "#8fc3c3",
      'transform="translate(14 20)" opacity=".6"',
    );
    p.path(
      "M500 250c110-30 200 20 230 110 40 30 70 100 30 180 0 110-110 190-210 170-90 60-230 10-260-90-80-50-70-180 10-220 20-90 110-150 200-150Z",
      "#fffefa",
    );
    p.disc(510, 480, 104, "#ffb92e")
      .disc(504, 472, 92, "#ffc94d")
      .path("M440 440c14-30 46-46 78-42-30 6-56 20-70 46Z", "#fff", 'opacity=".8"');
  },
  // Chair
  (p) => {
    p.sky("#2f4a47@0", "#35534f@68", "#1e2f2d@68", "#16211f").path(
      "M1000 0L520 680h480Z",
      "#fff",
      'opacity=".05"',
    );
    p.path(
      "M420 300c0-24 160-24 160 0l10 210H410ZM392 520h216c16 0 16 40 0 40H392c-16 0-16-40 0-40Z",
      "#c9793c",
    );
    p.line("M410 560l-34 230M590 560l34 230M450 560l-8 190M550 560l8 190", "#8a4f26", 14).paint(
      '<ellipse cx="500" cy="796" rx="170" ry="16" opacity=".35"/>',
    );
  },
  // White baloon
  (p) => {
    p.sky("#cfe3f3", "#e3eef6", "#f6f3ee").noise("#ffffff", ".003 .008", { gain: 2.4, bias: -1.25 });
    for (const [x, y, size] of [
      [500, 380, 1.15],
      [330, 560, 0.62],
      [690, 600, 0.5],
    ] as const)
      p.path(
        "M0-150c80 0 124 60 124 130C124 60 50 130 0 140-50 130-124 60-124-20c0-70 44-130 124-130Z",
        "#ffffff",
        at(x, y, size),
      )
        .path("M-78-50c8-40 34-62 66-66-18 20-40 40-44 72Z", "#dfe9f0", at(x, y, size))
        .line("M0 140l-12 16h24zM0 156c20 60-20 90 0 170", "#b9c8d2", 3, at(x, y, size));
  },
  // Multicolored stripped wall
  (p) => {
    const colors = ["#7c2f3a", "#9b5a2e", "#8a7a35", "#3f6b4c", "#2d6271", "#3a4677", "#5f3b6c"];
    for (let index = 0; index < 14; index++) p.rect(index * 72, 0, 73, 1000, colors[index % 7]!);
    p.noise("#1a1214", ".2 .004", { gain: 1.6, bias: -0.8 });
  },
  // Marble
  (p) => {
    p.sky("#f7f6f4", "#ecebe9")
      .noise("#d3d5d8", ".002 .004", { gain: -7, bias: 0.45, kind: "turbulence", octaves: 1, turn: 30 })
      .noise("#b3b6ba", ".003 .006", { gain: -16, bias: 0.38, kind: "turbulence", octaves: 1, turn: 40 })
      .noise("#d8c9a6", ".002 .003", { gain: -22, bias: 0.32, kind: "turbulence", octaves: 1, turn: 55 });
  },
  // Violin
  (p) => {
    p.sky("#1c120f", "#2e1b15").glow(500, 500, 520, "#8a4a24", 0.5);
    const place = at(500, 520, 1.1, 24);
    p.path(
      "M0-130c70 0 96 40 92 90-4 40-34 44-34 84s48 50 52 120c4 70-50 106-110 106S-114 234-110 164c4-70 52-80 52-120s-30-44-34-84c-4-50 22-90 92-90Z",
      p.gradient(["#b2602a", "#7a3a18"]),
      place,
    );
    p.path("M-14-360h28l10 420h-48z", "#140c09", place).path(
      "M-18-380c0-30 36-30 36 0v30h-36zM-40 130h80l-8 16h-64zM-20 190h40l-10 70h-20z",
      "#140c09",
      place,
    );
    p.line("M-8-350V200M-3-350V200M3-350V200M8-350V200", "#e6d3b0", 1.5, place).line(
      "M-52 60c-20 20 10 50-8 80M52 60c20 20-10 50 8 80",
      "#1a0f0b",
      6,
      place,
    );
  },
  // Blue lemo
  (p) => {
    p.sky("#bfe0f5", "#a6d2ee");
    for (let row = 0; row < 5; row++)
      for (let column = 0; column < 5; column++) {
        const place = at(column * 250 + (row % 2 ? 0 : 125) - 60, row * 230 + 40, 0.8, p.random(0, 360));
        p.disc(0, 0, 100, "#f8d94a", place)
          .disc(0, 0, 88, "#fffbe6", place)
          .disc(0, 0, 78, "#fbe780", place)
          .line("M-76 0h152M-38-66L38 66M38-66L-38 66", "#fffbe6", 8, place);
      }
  },
  // Mountain sunset
  (p) => {
    p.sky("#1f1c45", "#7a3566", "#e06a4f", "#ffb765")
      .glow(420, 560, 330, "#ffe3a0", 1)
      .disc(420, 560, 62, "#fff0c9");
    p.peaks(720, 260, 3, "#5d2f58", "#47234a")
      .peaks(860, 220, 4, "#371b40", "#271334")
      .firs(960, 120, 24, "#130a1e");
  },
  // Tiger
  (p) => {
    p.sky("#b5591a", "#c96c1f", "#8f4213");
    const stripes = Array.from({ length: 22 }, (_, index) => {
      const y = index * 48 + p.random(-14, 14);
      const side = index % 2;
      const reach = p.random(300, 620);
      const x = side ? 1000 : 0;
      const way = side ? -1 : 1;
      return `M${x} ${r0(y - 16)}q${r0((way * reach) / 2)} ${r0(p.random(10, 70))} ${r0(way * reach)} ${r0(p.random(10, 50))}q${r0((-way * reach) / 2)} 6 ${r0(-way * reach)} ${r0(p.random(-10, 16))}Z`;
    });
    p.path(stripes.join(""), "#1b0e08").noise("#5a2a0c", ".5 .03", { gain: 1.6, bias: -0.85, octaves: 2 });
  },
  // Sunset and elephants
  (p) => {
    p.sky("#4a1f3c", "#b6433c", "#f0853c", "#ffc861")
      .glow(500, 560, 380, "#fff0b0", 0.9)
      .disc(500, 560, 130, "#fff1c2");
    p.ridge(790, 20, "#1d0d12", { waves: 1 });
    const elephant =
      "M-130 0v-90c-4-70 60-96 130-92 50-26 104-14 112 40 8 44-2 84 2 142h-14c-8-40-8-80-18-108-12 12-24 16-36 14l4 94H16L12-60h-66l-4 60h-34l-4-66c-8 6-14 20-14 36Z";
    p.path(elephant, "#1d0d12", at(420, 800, 1.05)).path(elephant, "#1d0d12", at(660, 802, 0.62));
    p.path(
      "M150 800c4-80 0-130-6-190-80 10-130-10-140-30 60-40 220-50 290-6-10 24-60 40-126 36 0 60 2 120 10 190Z",
      "#1d0d12",
    );
  },
  // Sunset in mountain
  (p) => {
    p.sky("#2a3560", "#8a5a7c", "#f09a6a", "#ffd59a").glow(620, 520, 300, "#fff2cc", 1);
    for (const [y, color] of [
      [560, "#b3728a"],
      [650, "#8c5478"],
      [740, "#643c63"],
      [840, "#40284c"],
      [940, "#231733"],
    ] as const)
      p.ridge(y, 110, color, { waves: 1.6, rough: 0.5 });
  },
  // Stars
  (p) => {
    p.sky("#04071a", "#0c1638", "#1c2350")
      .noise("#7a6bd0", ".002 .005", { gain: 2.4, bias: -1.25, turn: 40 })
      .stars(460);
    for (let star = 0; star < 7; star++)
      p.path(
        "M0-22L3-3 22 0 3 3 0 22-3 3-22 0-3-3Z",
        "#fff",
        at(p.random(60, 940), p.random(60, 940), p.random(0.5, 1)),
      );
  },
  // Pastel water
  (p) => {
    p.sky("#d8f0ee", "#d9e6f7", "#f3dcea")
      .noise("#ffffff", ".006 .016", { gain: -8, bias: 1.5, kind: "turbulence", octaves: 2 })
      .noise("#a9d6df", ".003 .006", { gain: 2.4, bias: -1.4 });
  },
  // Sand footprint
  (p) => {
    p.sky("#b58a5a", "#a07648")
      .noise("#6a4826", ".35", { gain: 1.4, bias: -0.8, octaves: 2 })
      .noise("#d9b483", ".004 .02", { gain: 2, bias: -1.15 });
    for (let step = 0; step < 5; step++) {
      const place = at(step % 2 ? 560 : 440, 920 - step * 190, 0.62, step % 2 ? 8 : -8);
      p.path(
        "M-30 30c-8-50-20-80-14-120 6-36 78-40 86 0 6 40-20 60-20 120 0 50-46 50-52 0Z",
        "#6f4b29",
        place,
      );
      for (const [x, y, size] of [
        [-38, -150, 14],
        [-14, -162, 13],
        [8, -162, 12],
        [28, -154, 11],
        [44, -140, 10],
      ] as const)
        p.disc(step % 2 ? x : -x, y, size, "#6f4b29", place);
    }
  },
  // Brownie
  (p) => {
    p.sky("#3a2016");
    for (let row = 0; row < 4; row++)
      for (let column = 0; column < 4; column++)
        p.rect(
          column * 252 - 2,
          row * 252 - 2,
          240,
          240,
          ["#5a3220", "#512b1b", "#633823"][(row * 3 + column) % 3]!,
          'rx="18"',
        );
    p.noise("#1f0f09", ".03", { gain: 3, bias: -1.7 }).noise("#a5714c", ".05", { gain: 4, bias: -2.6 });
  },
  // Mountain and road
  (p) => {
    p.sky("#5f87a8", "#a9c0cc", "#d8d6cb")
      .peaks(600, 360, 3, "#7f8f9c", "#5f6f7e")
      .ridge(640, 60, "#5c6f52", { waves: 1.4 });
    p.rect(0, 650, 1000, 350, p.gradient(["#6c7f55", "#39482f"])).path(
      "M470 646c60 30 20 60-30 100-70 56-130 130-170 254h470c-60-130-140-190-140-250 0-40 20-70-60-104Z",
      "#3a3e43",
    );
    p.line("M508 660c30 24 0 50-20 90-24 50-10 130 6 250", "#e9dfa9", 8, 'stroke-dasharray="34 30"');
  },
  // Light sea
  (p) => {
    p.sky("#eaf6f8", "#cfeaf0@45", "#a9dbe4@45", "#7fc6d3")
      .ripples(460, 990, "#ffffff", 120)
      .glow(500, 450, 300, "#ffffff", 0.8);
  },
  // Sand
  (p) => {
    p.sky("#b98f5d", "#9c7143");
    for (let row = 0; row < 26; row++) {
      const y = row * 42;
      p.path(
        `M0 ${y}q120 ${r0(p.random(-30, 30))} 250 0t250 ${r0(p.random(-14, 14))} 250 0 250 0v16q-130 12-250 2t-250 0-250 4-250-4Z`,
        "#6e4a28",
        'opacity=".45"',
      );
    }
    p.noise("#5a3a1d", ".4", { gain: 1.4, bias: -0.8, octaves: 2 });
  },
  // Aurora
  (p) => {
    p.sky("#04101f", "#0b2a3a", "#124a4a").stars(200, 700);
    for (const [color, x, turn] of [
      ["#3ef0a0", 300, 14],
      ["#42d6c4", 520, -6],
      ["#9a6bf0", 720, 12],
    ] as const)
      p.path(
        "M-40-420C60-260-60-120 40 80c30 80-10 170 30 260H-60C-90 240-50 140-90 60-170-120-70-260-140-420Z",
        color,
        `${at(x, 430, 1.15, turn)} opacity=".5" ${p.blur(34)}`,
      );
    p.firs(880, 170, 20, "#030b12");
  },
  // Waterfall
  (p) => {
    p.sky("#2f4a3a", "#1f3a30").noise("#0f211a", ".01 .02", { gain: 3, bias: -1.5 });
    p.path("M390 0h220l30 760H350Z", p.gradient(["#dfeef0", "#a9cdd3"]));
    const threads = Array.from({ length: 34 }, () => {
      const x = p.random(396, 604);
      return `M${r0(x)} ${r0(p.random(0, 300))}l${r0((x - 500) * 0.12)} ${r0(p.random(200, 460))}`;
    });
    p.line(threads.join(""), "#ffffff", 6, 'opacity=".7"')
      .rect(0, 740, 1000, 260, p.gradient(["#5f9196", "#17383c"]))
      .ripples(760, 990, "#d9eef0", 50);
    p.paint(`<ellipse cx="500" cy="750" rx="230" ry="60" fill="#fff" opacity=".6" ${p.blur(24)}/>`);
    for (const side of [-1, 1])
      for (let leaf = 0; leaf < 30; leaf++)
        p.path(
          LEAF,
          ["#1c4a34", "#2a6043", "#12352a"][leaf % 3]!,
          at(500 + side * p.random(230, 520), p.random(0, 760), p.random(0.3, 0.7), p.random(0, 360)),
        );
  },
  // Pink pelicon
  (p) => {
    p.sky("#2f6f78", "#235a66", "#173f4d").ripples(560, 990, "#8cc7c6", 60);
    p.path(
      "M330 690c-10-110 90-170 190-160 50 4 70-30 60-80-12-60-70-90-60-150 8-50 76-62 104-18 20 32 2 52-24 70-6 60 50 110 44 210-8 110-150 176-314 128Z",
      "#e99aa8",
    );
    p.path("M608 292l190 70c-60 40-140 50-196 12Z", "#f2b45e")
      .path("M602 372c50 30 120 30 196-10-40 70-150 90-200 40Z", "#dc8a3e")
      .disc(590, 290, 8, "#3a1c24");
    p.path("M360 640c40-70 130-90 200-70-30 70-110 110-200 70Z", "#d67f92").path(
      "M340 716c90 30 220 10 288-40-20 80-260 110-288 40Z",
      "#e99aa8",
      'opacity=".3"',
    );
  },
  // Grass
  (p) => {
    p.sky("#9fc45e", "#5f9a3c", "#2c6a2a");
    for (const [color, from, count] of [
      ["#6fae45", 560, 70],
      ["#3f8a35", 700, 80],
      ["#1f5f2a", 860, 80],
    ] as const) {
      const blades = Array.from({ length: count }, () => {
        const x = p.random(-20, 1020);
        const top = from - p.random(120, 420);
        const lean = p.random(-110, 110);
        return `M${r0(x)} 1000Q${r0(x)} ${r0((top + 1000) / 2)} ${r0(x + lean)} ${r0(top)}Q${r0(x + 22)} ${r0((top + 1000) / 2)} ${r0(x + 24)} 1000Z`;
      });
      p.path(blades.join(""), color);
    }
  },
  // Swallow
  (p) => {
    p.sky("#cfe6ef", "#e6f0ee", "#f9ecd8").noise("#ffffff", ".003 .01", { gain: 2.4, bias: -1.3 });
    p.path(SWALLOW, "#3b5a78", at(470, 440, 1.2, -8))
      .path(SWALLOW, "#5f7f9a", at(720, 660, 0.5, 14))
      .path(SWALLOW, "#7d9bb2", at(280, 700, 0.34, -20));
  },
  // Black sand
  (p) => {
    p.sky("#2b2c30", "#1b1c1f")
      .noise("#6b6d73", ".45", { gain: 1.8, bias: -1.05, octaves: 2 })
      .noise("#0a0a0c", ".003 .02", { gain: 2.6, bias: -1.3 });
    p.path("M0 0h1000v210q-120 50-250 10t-250 20-250 0-250 10Z", "#9db4b8", 'opacity=".75"').path(
      "M0 0h1000v180q-120 50-250 10t-250 20-250 0-250 10Z",
      "#4f6a72",
    );
  },
  // Night city
  (p) => {
    p.sky("#0a1030", "#2a2558", "#7a3f70").stars(90, 420).glow(500, 800, 520, "#ff9a5c", 0.5);
    for (const [color, light, base, tallest] of [
      ["#241f4a", "#b98a6a", 26, 520],
      ["#14122f", "#ffd27a", 20, 400],
    ] as const) {
      for (let index = 0; index < base / 1.6; index++) {
        const width = p.random(52, 104);
        const height = p.random(tallest * 0.4, tallest);
        const x = (index * 1600) / base - 20;
        p.rect(r0(x), r0(1000 - height), r0(width), r0(height), color);
        const windows: string[] = [];
        for (let y = 1000 - height + 18; y < 990; y += 24)
          for (let column = x + 10; column < x + width - 12; column += 18)
            if (p.random() < 0.34) windows.push(`M${r0(column)} ${r0(y)}h8v10h-8z`);
        p.path(windows.join(""), light, 'opacity=".85"');
      }
    }
  },
];

const folder = join(import.meta.dirname, "../public/images/share");
mkdirSync(folder, { recursive: true });
for (const [index, draw] of scenes.entries()) {
  const picture = new Picture(index);
  draw(picture);
  writeFileSync(join(folder, `image_${index}.svg`), String(picture));
}
