/** Opens and closes a pop-up through its `ref`. */
export interface PopupHandle {
  open: () => void
  close: () => void
}
