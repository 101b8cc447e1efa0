import { sign } from "node:crypto";
import { setTimeout } from "node:timers/promises";
import { type GenericOAuthConfig, type GenericOAuthUserInfo, genericOAuth } from "better-auth/plugins";
import type { AppleSettings, ServerSettings } from "../settings.ts";

const MONTH = 30 * 24 * 60 * 60;
const PATIENCE_MS = 5_000;

/** All accounts wait until the providers have said how one signs in. One that is silent is asked again when it is needed. */
export function signInElsewhere(settings: ServerSettings): ReturnType<typeof genericOAuth> {
  const config = signInProviders(settings);
  const plugin = genericOAuth({ config });
  const init: typeof plugin.init = (context) => {
    const genericOAuthPendingDiscovery = new Map(config.map((provider) => [provider.providerId, provider]));
    const later = { context: { socialProviders: context.socialProviders, genericOAuthPendingDiscovery } };
    return Promise.race([plugin.init(context), setTimeout(PATIENCE_MS, later, { ref: false })]);
  };
  return { ...plugin, init };
}

/** Where else readers can have an account to sign in with. Only what is set up is there. */
export function signInProviders({ google, apple }: ServerSettings): GenericOAuthConfig[] {
  const providers: GenericOAuthConfig[] = [];
  if (google) {
    const { clientId, clientSecret, discovery: discoveryUrl } = google;
    const scopes = ["openid", "email", "profile"];
    const prompt = "select_account";
    providers.push({ providerId: "google", clientId, clientSecret, discoveryUrl, scopes, prompt });
  }
  if (apple) {
    providers.push({
      providerId: "apple",
      clientId: apple.clientId,
      // Made anew for each use: Apple takes none that is older than six months.
      get clientSecret() {
        return signClientSecret(apple);
      },
      discoveryUrl: apple.discovery,
      scopes: ["openid", "email", "name"],
      responseMode: "form_post",
      pkce: false,
      tokenEndpointAuth: { method: "client_secret_post" },
      getUserInfo: async (tokens) => readAppleUser(tokens),
    });
  }
  return providers;
}

interface AppleAnswer {
  idToken?: string;
  /** Comes with the first sign-in alone. */
  user?: { name?: { firstName?: string; lastName?: string } };
}

/** The signature of the token was checked before. */
function readAppleUser({ idToken = "", user }: AppleAnswer): GenericOAuthUserInfo {
  const claims = JSON.parse(Buffer.from(idToken.split(".")[1] ?? "", "base64url").toString());
  const name = [user?.name?.firstName, user?.name?.lastName].filter(Boolean).join(" ");
  return { ...claims, name, emailVerified: String(claims.email_verified) === "true" };
}

function signClientSecret({ clientId, teamId, keyId, privateKey }: AppleSettings): string {
  const now = Math.floor(Date.now() / 1000);
  const encode = (part: object) => Buffer.from(JSON.stringify(part)).toString("base64url");
  const claims = { iss: teamId, iat: now, exp: now + MONTH, aud: "https://appleid.apple.com", sub: clientId };
  const content = `${encode({ alg: "ES256", kid: keyId })}.${encode(claims)}`;
  const signature = sign("sha256", Buffer.from(content), { key: privateKey, dsaEncoding: "ieee-p1363" });
  return `${content}.${signature.toString("base64url")}`;
}
