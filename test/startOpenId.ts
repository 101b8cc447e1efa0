import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { Provider } from "oidc-provider";

/** Knows everybody who comes, as Google does, for an app at an address. */
export async function startOpenId(appAddress: string) {
  const server = createServer();
  await new Promise<void>((done) => server.listen(0, "localhost", done));
  const url = `http://localhost:${(server.address() as AddressInfo).port}`;
  const provider = new Provider(url, {
    clients: [
      {
        client_id: "test",
        client_secret: "test",
        redirect_uris: [`${appAddress}/api/auth/callback/google`],
        grant_types: ["authorization_code"],
      },
    ],
    claims: { openid: ["sub"], email: ["email", "email_verified"], profile: ["name"] },
    conformIdTokenClaims: false,
    findAccount: (_: unknown, sub: string) => ({
      accountId: sub,
      claims: async () => ({ sub, email: `${sub}@example.org`, email_verified: true, name: sub }),
    }),
  });
  const answer = provider.callback();
  server.on("request", (request, response) => {
    // It has one way to ask, and need not offer a choice of accounts.
    request.url = request.url!.replace("&prompt=select_account", "");
    void answer(request, response);
  });
  return { url, stop: () => void server.close() };
}
