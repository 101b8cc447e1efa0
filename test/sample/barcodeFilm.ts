const WIDTH = 1280;
const HEIGHT = 720;
const LIGHT = 235;
const DARK = 16;
/** How wide the thinnest bar is. */
const BAR = 2;

const DIGITS = "0001101 0011001 0010011 0111101 0100011 0110001 0101111 0111011 0110111 0001011".split(" ");
/** How the first digit is told: by the form of the six that follow. */
const FORMS = "LLLLLL LLGLGG LLGGLG LLGGGL LGLLGG LGGLLG LGGGLL LGLGLG LGLGGL LGGLGL".split(" ");

const turned = (bars: string) => bars.replace(/./g, (bar) => String(1 - Number(bar)));

/** The bars of an EAN-13 code: 1 is dark. */
function barsOf(code: string): string {
  const digits = [...code].map(Number);
  const form = FORMS[digits[0]!]!;
  const left = digits.slice(1, 7).map((digit, index) => {
    const bars = DIGITS[digit]!;
    return form[index] === "L" ? bars : [...turned(bars)].reverse().join("");
  });
  const right = digits.slice(7).map((digit) => turned(DIGITS[digit]!));
  return `101${left.join("")}01010${right.join("")}101`;
}

/** A film for a browser's pretended camera, which shows the barcode of an ISBN. */
export function barcodeFilm(isbn: string): Buffer {
  const light = Buffer.alloc(WIDTH * HEIGHT, LIGHT);
  const bars = barsOf(isbn);
  const left = (WIDTH - bars.length * BAR) / 2;
  for (let row = 200; row < 400; row++) {
    for (const [index, bar] of [...bars].entries()) {
      const start = row * WIDTH + left + index * BAR;
      if (bar === "1") light.fill(DARK, start, start + BAR);
    }
  }
  const head = `YUV4MPEG2 W${WIDTH} H${HEIGHT} F10:1 Ip A1:1 C420jpeg\nFRAME\n`;
  return Buffer.concat([Buffer.from(head), light, Buffer.alloc((WIDTH * HEIGHT) / 2, 128)]);
}
