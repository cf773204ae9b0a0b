/**
 * Browsers take the keyboard's focus from a control that is disabled, if only while it waits for an answer, and give it
 * none: whoever has pressed it by key would start again at the top of the page. This one is only said to be disabled;
 * whoever draws it sees to it that it takes no press.
 */
export function allowFocus(control: Element | null) {
  if (control instanceof HTMLButtonElement || control instanceof HTMLInputElement) control.disabled = false
}
