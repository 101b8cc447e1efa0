import type { SendMail } from "../mail/createMailer.ts";
import { chooseLanguage, textsIn } from "../serverTexts.ts";

interface Recipient {
  user: { email: string };
  token: string;
}

/** The mails that lead a reader to our pages. The app tells by the request which language he reads. */
export function accountMails(send: SendMail, address: string) {
  const sendLink =
    (name: "confirm" | "password") =>
    async ({ user, token }: Recipient, request?: Request) => {
      const language = chooseLanguage(request?.headers.get("Accept-Language"));
      const translate = textsIn(language);
      const link = `${address}/api/account/${name}?${new URLSearchParams({ language, token })}`;
      await send({
        to: user.email,
        subject: translate(`mail.${name}.subject`),
        text: translate(`mail.${name}.text`, { link }),
        link,
      });
    };
  return { sendConfirmation: sendLink("confirm"), sendPasswordReset: sendLink("password") };
}
