/** Native: disabled controls keep the keyboard focus anyway. */
export const useKeptFocus = (_isDisabled?: boolean | null) => {}
