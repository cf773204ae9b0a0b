/**
 * Enables a control that is only disabled for a moment, so that it keeps the keyboard focus: browsers take it from
 * disabled controls, and the next Tab would start at the top. `aria-disabled` stays, and the caller must ignore
 * presses.
 */
export function allowFocus(control: Element | null) {
  if (control instanceof HTMLButtonElement || control instanceof HTMLInputElement) control.disabled = false
}
