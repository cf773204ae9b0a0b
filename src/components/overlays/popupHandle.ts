/** What a screen opens and closes its pop-ups with. */
export interface PopupHandle {
  open: () => void
  close: () => void
}
