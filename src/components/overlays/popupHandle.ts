/**
 * Opens and closes a popup from outside, through a ref.
 */
export interface PopupHandle {
  open: () => void
  close: () => void
}
