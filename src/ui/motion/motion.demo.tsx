import { useState } from "react";
import type { Demos } from "../demo";
import { AnimatedProgressBar } from "./AnimatedProgressBar";
import { LikeToggleButton } from "./LikeToggleButton";
import { RollingNumber } from "./RollingNumber";
import { RollingNumberText } from "./RollingNumberText";
import { ShuffleRevealText } from "./ShuffleRevealText";
import { StreakCounter } from "./StreakCounter";
import { TapCountButton } from "./TapCountButton";

function ProgressBars() {
  const [value, setValue] = useState(0.3);
  return (
    <div style={{ display: "grid", gap: 16 }}>
      <AnimatedProgressBar value={value} />
      <AnimatedProgressBar value={1.4} delay={800} duration={1200} height={8} />
      <AnimatedProgressBar value={value} height={16} color="var(--secondary)" trackColor="var(--line)" />
      <AnimatedProgressBar value={Number.NaN} height={8} />
      <button type="button" onClick={() => setValue((value + 0.35) % 1)}>
        Change
      </button>
    </div>
  );
}

function Buttons() {
  const [isLiked, setLiked] = useState(false);
  const [count, setCount] = useState(128);
  return (
    <div
      style={{
        display: "flex",
        alignItems: "center",
        gap: 16,
        padding: "64px 16px 16px",
        background: "var(--card-bg)",
      }}
    >
      <LikeToggleButton isLiked={isLiked} onChange={setLiked} label="Like" />
      <TapCountButton count={count} onChange={setCount} label="Read it again" />
      <p>
        Read <RollingNumber value={count} /> times
      </p>
      <button type="button" onClick={() => setCount(99)}>
        99
      </button>
    </div>
  );
}

function Counters() {
  const [run, setRun] = useState(0);
  return (
    <div key={run} style={{ fontSize: 100, lineHeight: 1.2 }}>
      <StreakCounter from={4} to={5} />
      <StreakCounter from={0} to={1024} />
      <button type="button" style={{ fontSize: 16 }} onClick={() => setRun(run + 1)}>
        Again
      </button>
    </div>
  );
}

function Headings() {
  const [run, setRun] = useState(0);
  return (
    <button
      type="button"
      key={run}
      onClick={() => setRun(run + 1)}
      style={{
        display: "grid",
        gridTemplateColumns: "minmax(0, 1fr)",
        inlineSize: "100%",
        padding: 16,
        background: "#3b739f",
        color: "white",
        fontSize: 100,
        fontWeight: 700,
        lineHeight: 1.2,
      }}
    >
      <RollingNumberText value={1234567} hasSeparators />
      <RollingNumberText value={42} />
      <ShuffleRevealText text="The left hand of a long winter evening" />
      <ShuffleRevealText text="كتاب الرمل" />
      <ShuffleRevealText text="Sea 👩‍🚀 é" />
    </button>
  );
}

export const demos: Demos = {
  "ShuffleRevealText and RollingNumberText": Headings,
  AnimatedProgressBar: ProgressBars,
  "BurstIconButton and RollingNumber": Buttons,
  StreakCounter: Counters,
};
