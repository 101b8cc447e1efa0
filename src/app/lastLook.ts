import { ThemeModel } from "@/model/ThemeModel";

/**
 * The colours and the language of the last run. They are known before the databases are open: without them every
 * start would begin in other colours, and in another language.
 */
export interface Look {
  theme: ThemeModel;
  /** Null follows the device. */
  language: string | null;
}

const KEY = "last_look";

export function readLastLook(): Look {
  try {
    const { theme, language } = JSON.parse(localStorage.getItem(KEY)!);
    return { theme: ThemeModel.fromJson(theme), language };
  } catch {
    return { theme: ThemeModel.defaultLight(), language: null };
  }
}

export function keepLook({ theme, language }: Look): void {
  try {
    localStorage.setItem(KEY, JSON.stringify({ theme: ThemeModel.toJson(theme), language }));
  } catch {
    // Then the next start begins as the first one did.
  }
}
