import type { Demos } from "../demo";
import { ProgressRingView } from "./ProgressRingView";
import { StarRatingView } from "./StarRatingView";

const row = { display: "flex", alignItems: "center", gap: 16 };

export const demos: Demos = {
  ProgressRingView: () => (
    <div style={row}>
      {[0, 0.05, 0.29, 0.425, 1, 1.2].map((progress) => (
        <ProgressRingView key={progress} progress={progress} size={50} />
      ))}
    </div>
  ),
  StarRatingView: () => (
    <div style={row}>
      <div>
        {[0, 3.5, 4.2, 7].map((rating) => (
          <div key={rating}>
            <StarRatingView rating={rating} size={20} color="var(--star)" />
          </div>
        ))}
      </div>
      <StarRatingView rating={2.5} size={16} isVertical />
    </div>
  ),
};
