/** Native: the back button is handled by `listenForClose`. */
export const backCloses = (_isOpen: boolean, _close: () => boolean) => {}
