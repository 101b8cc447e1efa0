/** What an account asks for. The server reads this file, too. */

const EMAIL =
  /^(([^<>()[\]\\.,;:\s@"]+(\.[^<>()[\]\\.,;:\s@"]+)*)|(".+"))@((\[[0-9]{1,3}\.[0-9]{1,3}\.[0-9]{1,3}\.[0-9]{1,3}\])|(([a-zA-Z\-0-9]+\.)+[a-zA-Z]{2,}))$/;

export function isValidEmail(text: string): boolean {
  return EMAIL.test(text);
}

const PASSWORD_SIGN = /[!@#%^$&*~()\-=_+`\\|,.<>/?[\]{}:;"']/;

/** At least 8 characters, with a letter, a digit and a sign among them. */
export function isValidPassword(text: string): boolean {
  return /^.{8,}$/.test(text) && /[A-Za-z]/.test(text) && /[0-9]/.test(text) && PASSWORD_SIGN.test(text);
}
