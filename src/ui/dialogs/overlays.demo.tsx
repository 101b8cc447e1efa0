import type { Demos } from "../demo";
import { showPictureViewer } from "../pictures/showPictureViewer";
import { showCoachMark } from "./showCoachMark";

const button = { minBlockSize: 44, paddingInline: 16 };

export const demos: Demos = {
  showCoachMark: () => (
    <button
      type="button"
      style={button}
      onClick={(event) =>
        showCoachMark({ target: event.currentTarget, text: "A few words about what this button does." })
      }
    >
      Point this out
    </button>
  ),
  showPictureViewer: () => (
    <button
      type="button"
      style={button}
      onClick={() => showPictureViewer({ path: "demo/cover", alt: "A cover" })}
    >
      Look at a picture
    </button>
  ),
};
