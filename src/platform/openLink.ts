/** Opens a web page or a new mail outside the app. Anything else, such as a script, is left alone. */
export function openLink(link: string): void {
  if (!/^(https?|mailto):/i.test(link.trim())) return;
  window.open(link.trim(), "_blank", "noopener,noreferrer");
}
