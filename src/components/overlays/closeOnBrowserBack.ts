/** Native: the back button is handled by `listenForClose`. */
export const closeOnBrowserBack = (_isOpen: boolean, _close: () => boolean) => {}
