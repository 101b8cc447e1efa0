/** Goes on to the field below, within the same page or sheet. After the last one the keyboard closes. */
export function focusNextField(field: HTMLElement): void {
  const place = field.closest("[role=dialog], [role=main]") ?? document.body;
  const fields = [...place.querySelectorAll<HTMLElement>("input:not(:disabled), textarea:not(:disabled)")];
  const next = fields[fields.indexOf(field) + 1];
  if (next) next.focus();
  else field.blur();
}
