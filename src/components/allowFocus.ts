/**
 * Removes `disabled` from a control that is disabled only briefly: browsers take the keyboard focus from disabled
 * controls, and the next Tab would start at the top. `aria-disabled` stays, and the caller must ignore presses.
 */
export function allowFocus(control: Element | null) {
  if (control instanceof HTMLButtonElement || control instanceof HTMLInputElement) control.disabled = false
}
