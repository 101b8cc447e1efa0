/** Does nothing on a device that can't. */
export function vibrateIfSupported(milliseconds = 500): void {
  navigator.vibrate?.(milliseconds);
}
