export function isSvgPath(path: string): boolean {
  return path.includes(".svg");
}
