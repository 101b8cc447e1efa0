import type { AppEvent, AppEvents } from "@/state/eventBuses";

/** What shows each kind of popup. Each resolves when the next popup may come. */
const handlers: { [Kind in keyof AppEvents]: (event: AppEvents[Kind]) => Promise<void> } = {};

export async function showPopup(event: AppEvent): Promise<void> {
  const show = handlers[(event as { type: keyof AppEvents }).type] as (event: object) => Promise<void>;
  await show(event);
}
