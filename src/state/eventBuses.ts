import { EventStream } from "@/platform/EventStream";

/**
 * What features want to show over the main page, with what each kind carries. A feature adds its own:
 *
 *   declare module "@/state/eventBuses" {
 *     interface AppEvents {
 *       bookDone: { book: BookEntry };
 *     }
 *   }
 */
// biome-ignore lint/suspicious/noEmptyInterface: the features fill it
export interface AppEvents {}

export type AppEvent = { [Kind in keyof AppEvents]: { type: Kind } & AppEvents[Kind] }[keyof AppEvents];

/** The main page shows these one at a time, in the order of their arrival. */
export class AppEventBus extends EventStream<AppEvent> {}

/** What state holders, which know no screen, ask the screen to do. */
export type UiEvent = { type: "message" | "snackMessage"; text: string };

export class UiEventBus extends EventStream<UiEvent> {}

/** A reading session was saved. */
export class ReadSessionEventBus extends EventStream<{ bookKey: string }> {}

/** A hint is to be shown where the reader can see what it is about. */
export class TutorialEventBus extends EventStream<"wishlist"> {}

/**
 * Whether the reader is congratulated when his streak grows. Not while the app starts, nor while it takes over the books
 * of another device.
 */
export class StreakEventBus extends EventStream<"checkCurrentStreak" | "dontCheckCurrentStreak"> {}
