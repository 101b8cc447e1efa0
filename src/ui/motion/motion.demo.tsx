/*
 * Shows the moving components with values that bring out their edge cases, and exports them by
 * name. Where a motion plays only on mounting, a run number serves as the key of the outermost
 * element: raising it makes React build everything below anew, so the motion plays again. The
 * state lies above that element and so survives.
 */
import { faPen, faShareNodes, faTrash } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import type { Demos } from "../demo";
import { AnimatedProgressBar } from "./AnimatedProgressBar";
import { ExpandingActionRow } from "./ExpandingActionRow";
import { LikeToggleButton } from "./LikeToggleButton";
import { PerspectiveEntrance } from "./PerspectiveEntrance";
import { RollingNumber } from "./RollingNumber";
import { RollingNumberText } from "./RollingNumberText";
import { ShuffleRevealText } from "./ShuffleRevealText";
import { SteppedMotion } from "./SteppedMotion";
import { SteppedMotionView } from "./SteppedMotionView";
import { StreakCounter } from "./StreakCounter";
import { TapCountButton } from "./TapCountButton";

/**
 * Beside plain values, the bars get 1.4, which is held to a full bar, and a value that is not a
 * number, which leaves the bar empty. The one with a delay starts empty and fills after 800 ms.
 */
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

/**
 * The count button and the rolling number share one count, so a tap makes 128 roll up to 129, and
 * the button "99" makes it roll down.
 */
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

/**
 * Compares an entrance that tilts, grows and rises with one that only tilts and starts 600 ms
 * later.
 */
function Entrances() {
  const [run, setRun] = useState(0);
  const card = { display: "grid", placeItems: "center", inlineSize: 100, blockSize: 150, borderRadius: 8 };
  return (
    <div key={run} style={{ display: "flex", gap: 16, alignItems: "end" }}>
      <PerspectiveEntrance tilt={60} scale={0.3} shift={80}>
        <div style={{ ...card, background: "var(--primary)", color: "var(--on-primary)" }}>All three</div>
      </PerspectiveEntrance>
      <PerspectiveEntrance tilt={60} delay={600}>
        <div style={{ ...card, background: "var(--card-bg)" }}>Tilt alone</div>
      </PerspectiveEntrance>
      <button type="button" onClick={() => setRun(run + 1)}>
        Again
      </button>
    </div>
  );
}

/**
 * Sets the shortest count, a single step from 4 to 5, against a long one, where 1024 is reached in
 * 16 steps.
 */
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

/**
 * The button carries the key itself, so a tap replaces the very button that was tapped, and all
 * its texts are revealed again. Among them are a right-to-left text and an emoji joined from
 * several code points, which must not be torn apart.
 */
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

/**
 * Each row has its own `SteppedMotion`, which keeps its position and its waiting steps outside
 * React. The component only holds the list of them, so the climbing itself causes no rendering.
 */
function Climbing() {
  const [rows, setRows] = useState<SteppedMotion[]>([]);
  function addRow() {
    // The rows already there each climb by one to make room. Quick taps are no problem, as every
    // motion plays its steps in turn.
    for (const row of rows) row.queueNextStep();
    // Begins 400 pixels below its place, tilted and fully transparent, so it is not seen before
    // its first step.
    const added = new SteppedMotion(400);
    setRows([...rows, added]);
    // Waits until React has rendered the new row and its ref has set `element`. Called directly,
    // the motion would find no element and skip the animation.
    setTimeout(() => added.queueResetStep());
  }
  // All rows lie in the same grid cell, on top of each other; only their motions set them apart.
  return (
    <>
      <button type="button" onClick={addRow}>
        Next step
      </button>
      <div style={{ display: "grid", blockSize: 480, alignContent: "end", overflow: "clip" }}>
        {rows.map((motion, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: rows are only added
          <div key={index} style={{ gridArea: "1 / 1" }}>
            <SteppedMotionView motion={motion}>
              <div style={{ padding: 48, background: "var(--card-bg)", borderRadius: 16 }}>
                Step {index + 1}
              </div>
            </SteppedMotionView>
          </div>
        ))}
      </div>
    </>
  );
}

export const demos: Demos = {
  // Needs no state of its own, so it is written in place. The actions do nothing, and choosing one
  // just folds the row.
  ExpandingActionRow: () => (
    <div style={{ padding: 16, background: "#3b739f" }}>
      <ExpandingActionRow
        label="More"
        toggleColor="white"
        actions={[
          { icon: faPen, label: "Edit", onTap: () => undefined },
          { icon: faShareNodes, label: "Share", onTap: () => undefined },
          { icon: faTrash, label: "Delete", onTap: () => undefined },
        ]}
      />
    </div>
  ),
  SteppedMotionView: Climbing,
  "ShuffleRevealText and RollingNumberText": Headings,
  AnimatedProgressBar: ProgressBars,
  "BurstIconButton and RollingNumber": Buttons,
  StreakCounter: Counters,
  PerspectiveEntrance: Entrances,
};
