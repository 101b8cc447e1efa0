import type { LabelledTextFieldProps } from "./LabelledTextField";

export type Keyboard = "text" | "url" | "whole" | "decimal";

/** What a field of each kind asks of the phone's keyboard, and which signs it lets in. */
export const keyboards: Record<Keyboard, Pick<LabelledTextFieldProps, "inputMode" | "accepts">> = {
  text: {},
  url: { inputMode: "url" },
  whole: { inputMode: "numeric", accepts: /^[\d\u0660-\u0669\u06f0-\u06f9]*$/ },
  decimal: {
    inputMode: "decimal",
    accepts: /^[\d\u0660-\u0669\u06f0-\u06f9]*[.,]?[\d\u0660-\u0669\u06f0-\u06f9]*$/,
  },
};
