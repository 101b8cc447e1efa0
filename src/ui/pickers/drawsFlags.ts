let answer: boolean | undefined;

/** Whether this device draws flags in colour. Some have only their letters, or empty boxes. */
export function drawsFlags(flag: string): boolean {
  if (answer !== undefined) return answer;
  const canvas = document.createElement("canvas");
  canvas.width = canvas.height = 16;
  const pen = canvas.getContext("2d")!;
  pen.font = "16px sans-serif";
  pen.fillText(flag, 0, 14);
  const { data } = pen.getImageData(0, 0, 16, 16);
  // Letters and boxes are black, with equal shares of red, green and blue.
  answer = data.some((value, index) => index % 4 === 0 && value !== data[index + 2]);
  return answer;
}
