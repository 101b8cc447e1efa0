import { expect, test, vi } from "vitest";
import { ConnectivityService } from "./ConnectivityService";

test("changes of the network are told once each", () => {
  const device = { onLine: true };
  const events = new EventTarget();
  vi.stubGlobal("navigator", device);
  vi.stubGlobal("addEventListener", events.addEventListener.bind(events));
  vi.stubGlobal("removeEventListener", events.removeEventListener.bind(events));
  const told: boolean[] = [];
  const stop = new ConnectivityService().listen((isConnected) => told.push(isConnected));

  for (const onLine of [true, false, false, true, true]) {
    device.onLine = onLine;
    events.dispatchEvent(new Event(onLine ? "online" : "offline"));
  }
  stop();
  device.onLine = false;
  events.dispatchEvent(new Event("offline"));
  expect(told).toEqual([false, true]);
  vi.unstubAllGlobals();
});
