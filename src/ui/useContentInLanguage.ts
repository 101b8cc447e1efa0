import { cloneElement, isValidElement, type ReactNode, useMemo } from "react";
import { useLanguage } from "./useLanguage";

/** A new element makes React draw the page again, in the new language, and keeps its state. */
export function useContentInLanguage(content: ReactNode): ReactNode {
  const language = useLanguage();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the texts depend on it
  return useMemo(() => (isValidElement(content) ? cloneElement(content) : content), [content, language]);
}
