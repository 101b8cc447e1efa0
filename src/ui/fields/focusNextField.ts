/** What letters are typed into; switches and chips are inputs, too. */
const TEXT_FIELDS =
  ":is(input:not([type=radio], [type=checkbox], [type=range], [type=file], [type=color]), textarea):not(:disabled)";

/** Goes on to the text field below, within the same page or sheet. After the last one the keyboard closes. */
export function focusNextField(field: HTMLElement): void {
  const place = field.closest("[role=dialog], [role=main]") ?? document.body;
  const fields = [...place.querySelectorAll<HTMLElement>(TEXT_FIELDS)];
  const next = fields[fields.indexOf(field) + 1];
  if (next) next.focus();
  else field.blur();
}
