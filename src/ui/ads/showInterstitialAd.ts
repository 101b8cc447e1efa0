import { operatorSettings } from "@/cloud/operatorSettings";

/**
 * Does what the reader asked for, now and then after an advertisement. Where the server has none, it is
 * done at once and nothing is counted.
 */
export function showInterstitialAdIfAllowed(
  followUp: () => unknown,
  ad = operatorSettings().advertisement,
): void | Promise<void> {
  if (!ad.picture) return void followUp();
  return import("./showAdBefore").then(
    ({ showAdBefore }) => showAdBefore(followUp, ad),
    () => void followUp(),
  );
}
