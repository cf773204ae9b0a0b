/** Phones tell of their back button where they tell of a wish to close; see `listenForClose`. */
export const backCloses = (_isOpen: boolean, _close: () => boolean) => {}
