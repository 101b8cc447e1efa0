/** Milliseconds. */
export type Timed = () => Promise<number>;

export async function timed(work: () => Promise<unknown>): Promise<number> {
  const start = performance.now();
  await work();
  return performance.now() - start;
}

/** Runs the works in turn and tells the fastest run of each: what else the machine does can only slow them down. */
export async function fastest(runs: number, ...works: Timed[]): Promise<number[]> {
  const times = works.map(() => Number.POSITIVE_INFINITY);
  for (let run = 0; run < runs; run++) {
    for (const [index, work] of works.entries()) times[index] = Math.min(times[index]!, await work());
  }
  return times;
}
