/**
 * By how much the first of these items moved that went along with the others. One that was put elsewhere alone, such as
 * the book just edited, doesn't count.
 */
export function findUsualMove(moves: readonly number[], tolerance: number): number | undefined {
  const usual = moves.toSorted((a, b) => a - b)[Math.floor(moves.length / 2)]!;
  return moves.find((move) => Math.abs(move - usual) <= tolerance);
}
