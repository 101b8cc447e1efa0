import { type ReactNode, useEffect, useState } from "react";
import { DiskFullError } from "@/platform/database";
import { EventStream } from "@/platform/EventStream";
import { logError } from "@/platform/log";
import { ErrorForReader } from "@/text/ErrorForReader";
import { lookupText, translate } from "@/text/texts";
import { FramedProgress } from "../loading/FramedProgress";
import { FramedSpinner } from "../loading/spinners";
import type { RouteHandle } from "../navigation/RouteStack";
import { MessageDialogCard, type MessageDialogCardProps } from "./MessageDialogCard";
import { openOverlay } from "./openOverlay";

/** How the reader left a message or question; nothing when it was merely dismissed. */
export type DialogResult = "ok" | "canceled";

interface ModalOptions<R> {
  /** Whether the back key and a tap beside it close it. */
  dismissible?: boolean;
  onClosed?: (result: R | undefined) => void;
}

/** Shows a dialog in the middle of the screen. Its content closes it with `useOverlay().close(result)`. */
export async function showModalDialog<R>(
  content: ReactNode,
  { dismissible = true, onClosed }: ModalOptions<R> = {},
): Promise<R | undefined> {
  const result = await openOverlay<R>(content, { dismissible, backdrop: "frosted" }).result;
  onClosed?.(result);
  return result;
}

type CardTexts = Omit<MessageDialogCardProps, "onButtonTap" | "buttonText">;

interface MessageOptions extends ModalOptions<DialogResult>, Omit<CardTexts, "message" | "dismissText"> {
  buttonText?: string;
  onConfirm?: () => void;
  /** `false` leaves it open when its button is pressed. */
  closeOnConfirm?: boolean;
}

/** Tells the reader something, with one button. */
export function showMessageDialog(
  message: string,
  { dismissible, onClosed, onConfirm, closeOnConfirm = true, buttonText, ...texts }: MessageOptions = {},
): Promise<DialogResult | undefined> {
  return showModalDialog(
    <MessageDialogCard
      {...texts}
      message={message}
      buttonText={buttonText ?? lookupText("ok")}
      onButtonTap={(dialog) => {
        onConfirm?.();
        if (closeOnConfirm) dialog.close("ok");
      }}
    />,
    { dismissible, onClosed },
  );
}

interface ConfirmTexts extends CardTexts {
  confirmText?: string;
}

/** Asks the reader a question with two answers. */
export function showConfirmDialog({
  confirmText = lookupText("ok"),
  dismissText = lookupText("cancel"),
  ...texts
}: ConfirmTexts): Promise<DialogResult | undefined> {
  return showModalDialog(
    <MessageDialogCard
      {...texts}
      dismissText={dismissText}
      buttonText={confirmText}
      onButtonTap={(dialog) => dialog.close("ok")}
    />,
  );
}

/** Covers the app while work runs that must not be disturbed. Close it by the handle, in any case. */
export function showLoadingDialog(content: ReactNode = <FramedSpinner />): RouteHandle<undefined> {
  return openOverlay(content, { backdrop: "blur", dismissible: false, transition: "fade" });
}

function LoadingProgress({ shares }: { shares: EventStream<number> }) {
  const [share, setShare] = useState<number>();
  useEffect(() => shares.listen(setShare), [shares]);
  return share === undefined ? <FramedSpinner /> : <FramedProgress share={share} />;
}

/** What the reader is told of a failure, where it says more than that there was one. */
export function failureMessage(error: unknown): string | undefined {
  if (error instanceof DiskFullError) return translate("navigation.diskFull");
  return error instanceof ErrorForReader ? error.message : undefined;
}

/** Runs work of a moment, and tells the reader when it fails. Answers whether it was done. */
export async function tellIfFailing(
  work: () => Promise<unknown>,
  failureText = translate("navigation.workFailed"),
): Promise<boolean> {
  try {
    await work();
    return true;
  } catch (error) {
    logError("What the reader asked for failed", error);
    showMessageDialog(failureMessage(error) ?? failureText);
    return false;
  }
}

/**
 * The same for longer work, under the loading overlay, which closes in any case. Work of many steps can tell how much of
 * it is done, from 0 to 1.
 */
export async function showLoadingWhile(
  work: (tellShare: (share: number) => void) => Promise<unknown>,
  failureText?: string,
): Promise<boolean> {
  const shares = new EventStream<number>();
  const loading = showLoadingDialog(<LoadingProgress shares={shares} />);
  try {
    return await tellIfFailing(() => work((share) => shares.send(share)), failureText);
  } finally {
    loading.close();
  }
}
