import { translate } from "@/text/texts";

/** Whether a text can name something. What has no name already may stay so, or it could never be saved again. */
export function isName(text: string, before?: string): boolean {
  return text.trim() !== "" || before?.trim() === "";
}

/** For the sheet that asks for the name of something, new or renamed. */
export function checkName(before?: string): (text: string) => string | undefined {
  return (text) => (isName(text, before) ? undefined : translate("name.missing"));
}
