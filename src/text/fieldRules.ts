import { parseDoubleLenient } from "./typedNumbers";

/** What the fields of forms accept. */

export interface TimeOfDay {
  hours: number;
  minutes: number;
  seconds: number;
}

const secondsOfDay = ({ hours, minutes, seconds }: TimeOfDay) => (hours * 60 + minutes) * 60 + seconds;

/** Whether there are two times, the second not before the first. */
export function isValidTimeRange([start, end]: readonly TimeOfDay[]): boolean {
  return !!start && !!end && secondsOfDay(start) <= secondsOfDay(end);
}

/** Whether there are two numbers, the second not below the first. */
export function isValidNumberRange(texts: readonly string[]): boolean {
  const [first, last] = texts.map(parseDoubleLenient);
  return typeof first === "number" && typeof last === "number" && first <= last;
}

export function isValidNumberUpTo(text: string, maximum: number): boolean {
  const number = parseDoubleLenient(text);
  return number !== null && number >= 0 && number <= maximum;
}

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
