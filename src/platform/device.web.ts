// Web: the model is unknown, and the app is always up to date.
export const getMobileModel = () => ''
export const getAppFoundationVersionCode = () => ''
