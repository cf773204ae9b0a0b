/** A page is always the newest one. */
export const GlobalPageUpdate = () => null
