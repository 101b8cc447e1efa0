import { type ComponentProps, type ReactNode, useEffect, useRef } from "react";
import { openOverlay } from "../dialogs/openOverlay";
import type { RouteHandle } from "../navigation/RouteStack";
import { useOverlay } from "../navigation/useRoute";
import { followPull } from "./followPull";
import { SheetFrame } from "./SheetFrame";

function PullableSheet({ children }: { children: ReactNode }) {
  const overlay = useOverlay();
  const sheet = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const close = async () => {
      await overlay.goBack();
      return !overlay.canGoBack;
    };
    return followPull(sheet.current!, close);
  }, [overlay]);
  return <div ref={sheet}>{children}</div>;
}

/** Opens a sheet that draws its own `SheetFrame` and closes itself with `useOverlay().close(result)`. */
export function openSheet<R>(sheet: ReactNode): RouteHandle<R> {
  return openOverlay<R>(<PullableSheet>{sheet}</PullableSheet>, { place: "bottom" });
}

interface AppSheetOptions<R> extends Omit<ComponentProps<typeof SheetFrame>, "children" | "onConfirm"> {
  /** Shows the confirm button, which calls this. */
  onConfirm?: (sheet: RouteHandle<R>) => void;
}

/**
 * Shows any content in a sheet. Resolves with what the sheet was closed with, or with nothing when the reader
 * closed it.
 */
export function showAppBottomSheet<R>(
  content: ReactNode,
  { onConfirm, ...frame }: AppSheetOptions<R> = {},
): Promise<R | undefined> {
  const sheet: RouteHandle<R> = openSheet<R>(
    <SheetFrame {...frame} onConfirm={onConfirm && (() => onConfirm(sheet))}>
      {content}
    </SheetFrame>,
  );
  return sheet.result;
}
