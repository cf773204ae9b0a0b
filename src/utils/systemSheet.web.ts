/** Web: there is no native sheet. */
export const showSystemSheet = (_options: unknown) => {}
