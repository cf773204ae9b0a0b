/** Phones leave the keyboard's focus where it is. */
export const useKeptFocus = (_isOff?: boolean | null) => {}
