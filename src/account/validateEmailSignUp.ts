/*
 * Checks a sign-up form in a fixed order and answers with a code that authErrorMessage can put
 * into words.
 */
import { isValidEmail, isValidPassword } from "@/text/accountRules";

export interface EmailSignUp {
  email: string;
  password: string;
  passwordConfirm: string;
}

/** The first thing that is wrong; empty when nothing is. */
export function validateEmailSignUp({ email, password, passwordConfirm }: EmailSignUp): string {
  // Comes first, so an empty form isn't called an invalid address.
  if (!email || !password || !passwordConfirm) return "ERROR_EMPTY_FIELDS";
  if (!isValidEmail(email)) return "ERROR_INVALID_EMAIL";
  if (!isValidPassword(password)) return "ERROR_WEAK_PASSWORD";
  return password === passwordConfirm ? "" : "ERROR_PASSWORD_DOES_NOT_MATCH";
}
