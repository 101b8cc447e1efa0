import type { ComponentType } from "react";

/**
 * What each screen takes and gives back. A feature adds its own screens beside their pages:
 *
 *   declare module "@/ui/navigation/screens" {
 *     interface Screens {
 *       book_detail: { args: { bookKey: string }; result: "deleted" };
 *     }
 *   }
 *
 * Both may be left out.
 */
// biome-ignore lint/suspicious/noEmptyInterface: the features fill it
export interface Screens {}

export type ScreenName = keyof Screens & string;
// biome-ignore lint/complexity/noBannedTypes: a page without arguments has no properties
export type ScreenArgs<N extends ScreenName> = Screens[N] extends { args: infer A extends object } ? A : {};
export type ScreenResult<N extends ScreenName> = Screens[N] extends { result: infer R } ? R : undefined;

/** Loads the module of a page, which is its default export and takes the screen's arguments as properties. */
type ScreenLoader<N extends ScreenName> = () => Promise<{ default: ComponentType<ScreenArgs<N>> }>;

/** The pages of all screens; names that begin with "demo_" belong to the developers' page. */
export type ScreenTable = { [N in ScreenName as N extends `demo_${string}` ? never : N]: ScreenLoader<N> };
