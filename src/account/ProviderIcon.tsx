/*
 * Draws the mark of a sign-in provider from a small table keyed by the provider's id.
 */
import { AssetIcon } from "@/ui/pictures/AssetIcon";

const icons: Record<string, { path: string; color?: string }> = {
  "google.com": { path: "images/icon_svg/google.svg" },
  "apple.com": { path: "images/icon_svg/apple.svg", color: "var(--text)" },
  password: { path: "images/icon_svg/email.svg", color: "var(--text-soft)" },
};

/** A way to sign in: "google.com", "apple.com" or "password". */
export function ProviderIcon({ provider, size }: { provider: string; size: number }) {
  const icon = icons[provider];
  // An id that the table doesn't hold gives undefined, so nothing is drawn.
  return icon && <AssetIcon {...icon} size={size} />;
}
