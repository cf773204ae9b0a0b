/** Native: there are no browser tabs. */
export const syncTabs = (_loadMember: () => void) => {}
