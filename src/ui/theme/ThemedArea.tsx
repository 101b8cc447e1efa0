import { type ReactNode, useLayoutEffect, useRef } from "react";
import type { ThemeModel } from "@/model/settings/ThemeModel";
import { applyTheme } from "./applyTheme";

interface ThemedAreaProps {
  theme: ThemeModel;
  className?: string | undefined;
  children: ReactNode;
}

/** Shows what it holds in other colours than the app's. */
export function ThemedArea({ theme, className, children }: ThemedAreaProps) {
  const area = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => applyTheme(theme, area.current!), [theme]);
  return (
    <div ref={area} className={className}>
      {children}
    </div>
  );
}
