import type { BookEntry } from "@/model/books/BookEntry";
import type { BookModel } from "@/model/books/BookModel";
import { documentsPath, type FileStore } from "@/platform/FileStore";
import { RandomSource } from "./randomSource";

const WIDTH = 300;
const HEIGHT = 450;
/** Ground, shape and words of a cover. */
const COLORS = [
  ["#23395b", "#f2b880", "#fdf3e3"],
  ["#f4e3c8", "#c8553d", "#3b2c26"],
  ["#2f5d50", "#e9c46a", "#f6f1e4"],
  ["#e8b4a0", "#7d3c4a", "#3a1c24"],
  ["#403d58", "#9ad1d4", "#f2efea"],
  ["#d9e2dc", "#4f7a6f", "#24352f"],
  ["#b23a48", "#fcb9b2", "#fff4ec"],
] as const;

/** Gives most of the books a cover, stored as the app stores them. Some have none, as on any shelf. */
export async function paintCovers(books: BookEntry[], files: FileStore): Promise<void> {
  const random = new RandomSource(7);
  for (const { key, value } of books) {
    if (random.chance(0.15)) continue;
    value.image = `verolind_data/images/books/${key}.jpg`;
    await files.write(`${documentsPath}/${value.image}`, await paintCover(value, random));
  }
}

function paintCover({ title, authors }: BookModel, random: RandomSource): Promise<Blob> {
  const canvas = new OffscreenCanvas(WIDTH, HEIGHT);
  const brush = canvas.getContext("2d")!;
  const [ground, shape, words] = random.pick(COLORS);
  brush.fillStyle = ground;
  brush.fillRect(0, 0, WIDTH, HEIGHT);
  brush.fillStyle = shape;
  random.pick([paintMoon, paintHills, paintStripes])(brush);
  brush.fillStyle = words;
  brush.textAlign = "center";
  brush.font = "600 34px serif";
  for (const [line, text] of linesOf(title).entries()) brush.fillText(text, WIDTH / 2, 70 + line * 40);
  brush.font = "18px sans-serif";
  brush.fillText(authors[0] ?? "", WIDTH / 2, HEIGHT - 28);
  return canvas.convertToBlob({ type: "image/jpeg" });
}

type Brush = OffscreenCanvasRenderingContext2D;

function paintMoon(brush: Brush): void {
  brush.arc(WIDTH / 2, 300, 80, 0, 2 * Math.PI);
  brush.fill();
}

function paintHills(brush: Brush): void {
  brush.ellipse(60, HEIGHT, 190, 170, 0, 0, 2 * Math.PI);
  brush.fill();
  brush.globalAlpha = 0.5;
  brush.beginPath();
  brush.ellipse(260, HEIGHT, 170, 220, 0, 0, 2 * Math.PI);
  brush.fill();
  brush.globalAlpha = 1;
}

function paintStripes(brush: Brush): void {
  for (let y = 230; y < 390; y += 32) brush.fillRect(40, y, WIDTH - 80, 12);
}

function linesOf(title: string): string[] {
  const lines = [""];
  for (const word of title.split(" ")) {
    const longer = `${lines.at(-1)} ${word}`.trim();
    if (longer.length > 14 && lines.at(-1)) lines.push(word);
    else lines[lines.length - 1] = longer;
  }
  return lines;
}
