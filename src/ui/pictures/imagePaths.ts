export function isSvgPath(path: string): boolean {
  return path.includes(".svg");
}

export function isRasterImagePath(path: string): boolean {
  return /\.(jpg|png|jpeg|gif)/.test(path);
}
