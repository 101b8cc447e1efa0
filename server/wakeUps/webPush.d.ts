declare module "web-push" {
  export function generateVAPIDKeys(): { publicKey: string; privateKey: string };
  /** The headers by which a push service knows who asks. */
  export function getVapidHeaders(
    audience: string,
    subject: string,
    publicKey: string,
    privateKey: string,
    contentEncoding: string,
  ): { Authorization: string };
}
