import { faCamera, faImage } from "@fortawesome/free-solid-svg-icons";
import type { Demos } from "../demo";
import { SheetFrame } from "./SheetFrame";
import { SheetTopAction } from "./SheetTopAction";

const nothing = () => {};
const behind = { marginInline: -16, background: "rgb(0 0 0 / 45%)" };

export const demos: Demos = {
  "SheetFrame, plain": () => (
    <div style={behind}>
      <SheetFrame title="Where did you stop?" hasDivider>
        <p style={{ padding: 24 }}>Page 128 of 320</p>
      </SheetFrame>
    </div>
  ),
  "SheetFrame, with a button and long content": () => (
    <div style={behind}>
      <SheetFrame title="Choose a shelf" onConfirm={nothing}>
        {Array.from({ length: 20 }, (_, index) => (
          <p key={String(index)} style={{ padding: "12px 24px" }}>
            Shelf {index + 1}
          </p>
        ))}
      </SheetFrame>
    </div>
  ),
  "SheetFrame, with actions above": () => (
    <div style={behind}>
      <SheetFrame
        title="Cover"
        topActions={
          <>
            <SheetTopAction label="Take a picture" icon={faCamera} onTap={nothing} />
            <SheetTopAction label="From the gallery" icon={faImage} onTap={nothing} />
          </>
        }
      >
        <p style={{ padding: 24 }}>The sheet's own content</p>
      </SheetFrame>
    </div>
  ),
};
