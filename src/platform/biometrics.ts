import { logDebug } from "./log";

/** The device checks its owner by finger, face or screen lock, where the browser may ask it to. Every failure is a "no". */

export async function canUseBiometric(): Promise<boolean> {
  try {
    // One answer for all: the device can check somebody, and somebody is enrolled.
    return await PublicKeyCredential.isUserVerifyingPlatformAuthenticatorAvailable();
  } catch {
    return false;
  }
}

/** Has the reader prove himself for the first time. Gives the key to ask for from then on. */
export async function enrollBiometric(name: string): Promise<string | null> {
  const key = await ask(() =>
    navigator.credentials.create({
      publicKey: {
        rp: { name: "Verolind" },
        user: { id: randomBytes(), name, displayName: name },
        challenge: randomBytes(),
        pubKeyCredParams: [-7, -257].map((alg) => ({ type: "public-key", alg })),
        authenticatorSelection: {
          authenticatorAttachment: "platform",
          userVerification: "required",
          residentKey: "discouraged",
        },
      },
    }),
  );
  return key && new Uint8Array(key.rawId).join();
}

export async function authenticateBiometric(key: string): Promise<boolean> {
  const id = Uint8Array.from(key.split(","), Number);
  const answer = await ask(() =>
    navigator.credentials.get({
      publicKey: {
        challenge: randomBytes(),
        allowCredentials: [{ type: "public-key", id, transports: ["internal"] }],
        userVerification: "required",
      },
    }),
  );
  return answer !== null;
}

async function ask(prompt: () => Promise<Credential | null>): Promise<PublicKeyCredential | null> {
  try {
    // A window that has only just come back is refused.
    if (!document.hasFocus()) await new Promise((back) => addEventListener("focus", back, { once: true }));
    return (await prompt()) as PublicKeyCredential | null;
  } catch (error) {
    logDebug(`The device's check of its owner failed: ${error}`);
    return null;
  }
}

function randomBytes(): Uint8Array<ArrayBuffer> {
  return crypto.getRandomValues(new Uint8Array(32));
}
