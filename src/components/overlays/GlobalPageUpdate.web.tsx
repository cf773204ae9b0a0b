/** Native only: browsers always load the latest version. */
export const GlobalPageUpdate = () => null
