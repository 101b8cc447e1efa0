/*
 * Shows the screen with an inline document, whose script adds a sentence when its write to local
 * storage throws.
 */
import type { Demos } from "../demo";
import WebPageScreen from "./WebPageScreen";

export const demos: Demos = {
  WebPageScreen: () => (
    <div style={{ blockSize: 400, marginInline: -16 }}>
      <WebPageScreen
        title="Privacy"
        address="data:text/html,<h1>What we keep</h1><p>Nothing.<script>try{localStorage.x=1}catch(e){document.write(' Not even here.')}</script>"
      />
    </div>
  ),
};
