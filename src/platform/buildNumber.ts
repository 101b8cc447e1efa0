/** Rises with every version: 10203 for "1.2.3". */
export function buildNumberOf(version: string): number {
  const [major = 0, minor = 0, patch = 0] = version.split(".").map(Number);
  return major * 10000 + minor * 100 + patch;
}
