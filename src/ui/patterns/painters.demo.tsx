import type { Demos } from "../demo";
import { CornerRibbonPainter } from "./CornerRibbonPainter";
import { CornerTrianglePainter } from "./CornerTrianglePainter";
import { PatternPainter } from "./PatternPainter";
import { ScanFrameCornersPainter } from "./ScanFrameCornersPainter";

export const demos: Demos = {
  CornerTrianglePainter: () => (
    <div style={{ position: "relative", blockSize: 400, borderRadius: 16 }}>
      <PatternPainter seed={2025} />
      <CornerTrianglePainter position="leftTop" />
      <CornerTrianglePainter position="rightBottom" leg={200} opacity={0.4} />
    </div>
  ),
  CornerRibbonPainter: () => (
    <div
      style={{
        position: "relative",
        blockSize: 100,
        background: "var(--card-bg)",
        borderRadius: 8,
        overflow: "hidden",
      }}
    >
      <CornerRibbonPainter />
    </div>
  ),
  ScanFrameCornersPainter: () => (
    <div style={{ position: "relative", blockSize: 480, background: "linear-gradient(#c9a27e, #5d6f83)" }}>
      <ScanFrameCornersPainter width={280} height={168} />
    </div>
  ),
};
