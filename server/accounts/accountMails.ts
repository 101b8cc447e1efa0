import { RequestLimit } from "../guards/RequestLimit.ts";
import type { SendMail } from "../mail/createMailer.ts";
import { chooseLanguage, textsIn } from "../serverTexts.ts";

interface Recipient {
  user: { email: string };
  token: string;
}

/** Anybody can ask for a mail to anybody. Who gets no more of them has one of the last minutes, whose link still works. */
const MOST_AN_HOUR = 5;
const HOUR_MS = 60 * 60 * 1000;

/** The mails that lead a reader to our pages. The app tells by the request which language he reads. */
export function accountMails(send: SendMail, address: string) {
  const sendLink = (name: "confirm" | "password") => {
    const limit = new RequestLimit(MOST_AN_HOUR, HOUR_MS);
    return async ({ user, token }: Recipient, request?: Request) => {
      if (limit.take(user.email) > 0) return;
      const language = chooseLanguage(request?.headers.get("Accept-Language"));
      const translate = textsIn(language);
      const link = `${address}/api/account/${name}?${new URLSearchParams({ language, token })}`;
      const subject = translate(`mail.${name}.subject`);
      const text = translate(`mail.${name}.text`, { link });
      try {
        await send({ to: user.email, subject, text, link });
      } catch (error) {
        limit.giveBack(user.email);
        throw error;
      }
    };
  };
  return { sendConfirmation: sendLink("confirm"), sendPasswordReset: sendLink("password") };
}
