/*
 * Gives each pattern family a demo that paints every seed twice: as a round badge of 56 by 56, and
 * as a card of 175 by 220, too large for the badge form.
 */
import type { Demos } from "../demo";
import { PatternPainter } from "./PatternPainter";
import type { PatternFamily } from "./paintPattern";

const row = { display: "flex", flexWrap: "wrap", gap: 8, marginBlockEnd: 8 } as const;

function Family({ family, kinds }: { family: PatternFamily; kinds: number }) {
  // A multiple of `kinds` plus the index chooses each kind once, in list order, as long as `kinds`
  // is the length of the family's list: 18 icons start at seed 5184, whose remainder by 18 is 0.
  const seeds = Array.from({ length: kinds }, (_, index) => kinds * 288 + index);
  return (
    <>
      <div style={row}>
        {seeds.map((seed) => (
          <div
            key={seed}
            style={{
              position: "relative",
              width: 56,
              height: 56,
              borderRadius: 56,
              background: "var(--card-bg)",
              boxShadow: "0 0 3px var(--line)",
            }}
          >
            <PatternPainter seed={seed} family={family} />
          </div>
        ))}
      </div>
      <div style={row}>
        {seeds.map((seed) => (
          <div key={seed} style={{ position: "relative", width: 175, height: 220, borderRadius: 16 }}>
            <PatternPainter seed={seed} family={family} />
          </div>
        ))}
      </div>
    </>
  );
}

export const demos: Demos = {
  "PatternPainter, icon": () => <Family family="icon" kinds={18} />,
  "PatternPainter, line": () => <Family family="line" kinds={7} />,
  "PatternPainter, shape": () => <Family family="shape" kinds={6} />,
};
