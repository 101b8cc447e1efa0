import { JsEngineService } from "@/search/scripts/JsEngineService";

declare global {
  /** What the test reaches from outside the page. */
  var scriptEngine: JsEngineService;
}

globalThis.scriptEngine = new JsEngineService();
