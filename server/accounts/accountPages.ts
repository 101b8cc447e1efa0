import { type Context, Hono } from "hono";
import { html } from "hono/html";
import { isValidPassword } from "../../src/text/accountRules.ts";
import type { TextKey } from "../../src/text/textKeys.ts";
import { readForm } from "../readBody.ts";
import { chooseLanguage, textsIn } from "../serverTexts.ts";
import type { Accounts } from "./createAccounts.ts";

type AskAccounts = (c: Context, path: string, body: object) => Promise<Response>;
type Content = ReturnType<typeof html>;

/** The last page of the window in which a reader signs in elsewhere: it tells the app how that went. */
const WINDOW_DONE = "/window-done.html";

/** What a reader sees in a browser that may not have the app: he comes here from a mail, or on his way to Google or Apple. */
export function accountPages(accounts: Accounts, ask: AskAccounts): Hono {
  return new Hono()
    .get("/confirm", async (c) => {
      const token = c.req.query("token") ?? "";
      const isConfirmed = await succeeds(accounts.api.verifyEmail({ query: { token } }));
      return showMessage(c, isConfirmed ? "accountPage.confirmed" : "accountPage.outdated");
    })
    .get("/password", async (c) => {
      const token = c.req.query("token") ?? "";
      return (await leadsToPassword(accounts, token))
        ? showPasswordForm(c, token)
        : showMessage(c, "accountPage.outdated");
    })
    .post("/password", async (c) => {
      const { token = "", password = "", repeated = "" } = await readForm(c);
      if (!isValidPassword(password)) return showPasswordForm(c, token, "ERROR_WEAK_PASSWORD");
      if (password !== repeated) return showPasswordForm(c, token, "ERROR_PASSWORD_DOES_NOT_MATCH");
      const isSet = await succeeds(accounts.api.resetPassword({ body: { newPassword: password, token } }));
      return showMessage(c, isSet ? "accountPage.passwordSet" : "accountPage.outdated");
    })
    .get("/sign-in/:provider", async (c) => {
      const provider = c.req.param("provider");
      const request = { provider, callbackURL: WINDOW_DONE, errorCallbackURL: WINDOW_DONE };
      const answer = await ask(c, "sign-in/social", request);
      if (!answer.ok) {
        const error = answer.status === 429 ? "too-many-requests" : "not-offered";
        return c.redirect(`${WINDOW_DONE}?error=${error}`);
      }
      for (const cookie of answer.headers.getSetCookie()) c.header("Set-Cookie", cookie, { append: true });
      return c.redirect((await answer.json()).url);
    });
}

/** Whether the link in a mail still does: it works once, and for an hour. */
async function leadsToPassword(accounts: Accounts, token: string): Promise<boolean> {
  const request = { params: { token }, query: { callbackURL: "/password" }, asResponse: true } as const;
  const { headers } = await accounts.api.requestPasswordResetCallback(request);
  return new URL(headers.get("Location")!, "http://localhost").searchParams.has("token");
}

async function succeeds(work: Promise<unknown>): Promise<boolean> {
  try {
    await work;
    return true;
  } catch (error) {
    // A link that was used before, or is too old.
    if ((error as { name?: string }).name === "APIError") return false;
    throw error;
  }
}

function showPage(c: Context, write: (translate: ReturnType<typeof textsIn>) => Content) {
  const language = chooseLanguage(c.req.query("language") ?? c.req.header("Accept-Language"));
  // Or the form would not say where it comes from.
  c.header("Referrer-Policy", "same-origin");
  return c.html(html`<!doctype html>
<html lang="${language}" dir="${language === "ar" ? "rtl" : "ltr"}">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>Verolind</title>
<link rel="icon" href="/icon.svg">
<link rel="stylesheet" href="/account.css">
<main><img src="/icon.svg" alt="" width="64" height="64">${write(textsIn(language))}</main>
</html>`);
}

type PageName = "accountPage.confirmed" | "accountPage.outdated" | "accountPage.passwordSet";

function showMessage(c: Context, name: PageName) {
  return showPage(c, (t) => html`<h1>${t(`${name}.title`)}</h1><p>${t(`${name}.text`)}</p>`);
}

function showPasswordForm(c: Context, token: string, error?: TextKey) {
  const field = (name: string, label: string) =>
    html`<label>${label}<input type="password" name="${name}" autocomplete="new-password" required></label>`;
  return showPage(
    c,
    (t) => html`<h1>${t("accountPage.password.title")}</h1>
<p>${t("accountPage.password.text")}</p>
<form method="post">
<input type="hidden" name="token" value="${token}">
${field("password", t("accountPage.password.new"))}
${field("repeated", t("accountPage.password.repeated"))}
${error ? html`<p class="error" role="alert">${t(error)}</p>` : ""}
<button>${t("accountPage.password.save")}</button>
</form>`,
  );
}
