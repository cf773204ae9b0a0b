// A page is always the newest one and is told no model.
export const getMobileModel = () => ''
export const getAppFoundationVersionCode = () => ''
