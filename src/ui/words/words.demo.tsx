import type { Demos } from "../demo";
import { HighlightedText } from "./HighlightedText";
import { MarkerText } from "./MarkerText";
import { OutlinedText } from "./OutlinedText";
import { ShrinkingText } from "./ShrinkingText";

export const demos: Demos = {
  HighlightedText: () => (
    <p>
      <HighlightedText text="Four seasons, and the sea in each of them (the sea!)" words={["sea", "(the"]} />
    </p>
  ),
  OutlinedText: () => (
    <OutlinedText
      text="2025"
      strokeWidth={6}
      strokeColor="var(--text)"
      fillColor="var(--secondary)"
      style={{ fontSize: 48, fontWeight: 700 }}
    />
  ),
  MarkerText: () => (
    <div style={{ fontSize: 20, display: "grid", gap: 16, justifyItems: "start" }}>
      <MarkerText text="Reading now" overhang={8} />
      <MarkerText text="A heading that is far too long for the two lines that it may take, however one turns it, on a phone" />
    </div>
  ),
  ShrinkingText: () => (
    <div style={{ fontSize: 40 }}>
      <ShrinkingText>Short</ShrinkingText>
      <ShrinkingText>As large as one line allows</ShrinkingText>
      <ShrinkingText lines={2}>
        Over two lines, and still as large as these two lines allow for it
      </ShrinkingText>
      <ShrinkingText>
        What does not even fit in the smallest size is cut off at the end of the line, as elsewhere
      </ShrinkingText>
    </div>
  ),
};
