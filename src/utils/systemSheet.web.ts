/** The page draws its own sheets. */
export const showSystemSheet = (_options: unknown) => {}
