import type { LabelledTextFieldProps } from "./LabelledTextField";

export type Keyboard = "text" | "url" | "email" | "digits" | "whole" | "decimal";

/** Nobody needs longer ones, and such a number would be written in a way that can't be typed. */
const number = {
  maxLength: 7,
  accepts: /^[\d\u0660-\u0669\u06f0-\u06f9]*[.,\u066b]?[\d\u0660-\u0669\u06f0-\u06f9]*$/,
};

/**
 * What a field of each kind asks of the phone's keyboard, and which signs it lets in. Whole numbers may be typed with a
 * decimal sign, too: without it, 12.5 would become 125.
 */
export const keyboards: Record<
  Keyboard,
  Pick<LabelledTextFieldProps, "inputMode" | "maxLength" | "accepts">
> = {
  text: {},
  url: { inputMode: "url" },
  email: { inputMode: "email" },
  /** For one of several small fields, such as the minutes of a time. */
  digits: { inputMode: "numeric", accepts: /^[\d\u0660-\u0669\u06f0-\u06f9]*$/ },
  whole: { inputMode: "numeric", ...number },
  decimal: { inputMode: "decimal", ...number },
};
