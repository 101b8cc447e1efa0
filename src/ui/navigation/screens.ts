/**
 * What each screen takes and gives back. A feature adds its own screens beside their pages:
 *
 *   declare module "@/ui/navigation/screens" {
 *     interface Screens {
 *       book_detail: { args: { bookKey: string }; result: undefined };
 *     }
 *   }
 */
// biome-ignore lint/suspicious/noEmptyInterface: the features fill it
export interface Screens {}

export type ScreenName = keyof Screens & string;
export type ScreenArgs<N extends ScreenName> = Screens[N] extends { args: infer A } ? A : never;
export type ScreenResult<N extends ScreenName> = Screens[N] extends { result: infer R } ? R : never;
