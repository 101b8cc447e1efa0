/*
 * Turns the code of a failed sign-in into words for the reader, through a table that gathers the
 * different spellings of one error under one text.
 */
import type { TextKey } from "@/text/textKeys";
import { translate } from "@/text/texts";

/**
 * Keys that look alike can differ: "invalid-email" shares its text with "wrong-password", while
 * ERROR_INVALID_EMAIL has its own.
 */
const messages: Record<string, TextKey> = {
  ERROR_INVALID_EMAIL: "ERROR_INVALID_EMAIL",
  ERROR_EMAIL_ALREADY_IN_USE: "ERROR_EMAIL_ALREADY_IN_USE",
  "email-already-in-use": "ERROR_EMAIL_ALREADY_IN_USE",
  ERROR_WRONG_PASSWORD: "ERROR_WRONG_PASSWORD",
  ERROR_WEAK_PASSWORD: "ERROR_WEAK_PASSWORD",
  ERROR_PASSWORD_DOES_NOT_MATCH: "ERROR_PASSWORD_DOES_NOT_MATCH",
  ERROR_USER_NOT_FOUND: "ERROR_USER_NOT_FOUND",
  "user-not-found": "ERROR_USER_NOT_FOUND",
  ERROR_GOOGLE_SIGN_IN_ABORTED: "ERROR_GOOGLE_SIGN_IN_ABORTED",
  ERROR_ACCOUNT_EXISTS_WITH_DIFFERENT_CREDENTIAL: "ERROR_ACCOUNT_EXISTS_WITH_DIFFERENT_CREDENTIAL",
  "web-context-canceled": "signIn.failed",
  "invalid-email": "ERROR_WRONG_ACCOUNT",
  "wrong-password": "ERROR_WRONG_ACCOUNT",
  ERROR_EMPTY_FIELDS: "ERROR_EMPTY_FIELDS",
  "too-many-requests": "ERROR_TOO_MANY_REQUESTS",
  unreachable: "account.unreachable",
  "not-offered": "account.notOffered",
  INVALID_ORIGIN: "account.foreignAddress",
};

/** What the reader is told of a failed sign-in. What we have no words for is shown as it came. */
export function authErrorMessage(code: string): string {
  const key = messages[code];
  // The origin is handed to translate as a value for the text. The optional chaining lets this run
  // where there is no location, as in Node.
  return key ? translate(key, [globalThis.location?.origin]) : code;
}
