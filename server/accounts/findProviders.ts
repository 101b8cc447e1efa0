import type { BetterAuthPlugin } from "better-auth";
import { createAuthEndpoint } from "better-auth/api";
import { z } from "zod";

/** How accounts call the ways to sign in, and how the app does. */
const providerNames: Record<string, string> = {
  credential: "password",
  google: "google.com",
  apple: "apple.com",
};

export const providerIdsOf = (accounts: readonly { providerId: string }[]) =>
  accounts.map(({ providerId }) => providerNames[providerId] ?? providerId);

/** Tells who forgot how he signed in which ways his address has. Asked as rarely as a sign-in is tried. */
export function findProviders() {
  return {
    id: "find-providers",
    endpoints: {
      findProviders: createAuthEndpoint(
        "/find-providers",
        { method: "POST", body: z.object({ email: z.string() }) },
        async ({ body, context, json }) => {
          const found = await context.internalAdapter.findUserByEmail(body.email.toLowerCase(), {
            includeAccounts: true,
          });
          return json({ providerIds: providerIdsOf(found?.accounts ?? []) });
        },
      ),
    },
    rateLimit: [{ pathMatcher: (path) => path === "/find-providers", window: 10, max: 3 }],
  } satisfies BetterAuthPlugin;
}
